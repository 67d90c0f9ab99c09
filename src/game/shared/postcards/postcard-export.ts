/*
 * Draws a postcard, encodes it as a PNG and hands the picture to the player: through the share
 * sheet in the native app, through the browser's own sharing on the web, or as a download where
 * the browser can't share it. The sharing steps announce each stage they enter, so an error that
 * doesn't name its stage is reported under the last one entered. Errors thrown while drawing or
 * sharing end in a report and a `false` result. Dismissing the share sheet counts as success.
 */
import type { SharePlugin } from '@capacitor/share'
import { translate } from '@/app/messages/catalogue'
import { isNativeApp } from '@/app/native/shell'
import { reportError } from '@/app/telemetry/crash-reports'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { loadFont } from '@/app/waiting/files'
import { shellPlugin } from '@/app/waiting/shell-calls'
import type { Postcard } from './postcard'
import { drawPostcard, postcardFonts } from './postcard-drawing'
import {
  encodePostcardPng,
  loadPostcardDecoration,
  loadPostcardPhoto,
  PostcardExportError,
  postcardStageTimeoutMs,
  type PostcardStage,
  readBlobAsBase64,
  runPostcardStage,
} from './postcard-export-stages'

interface FileService {
  writeFile(file: { path: string; data: string; directory: 'CACHE'; recursive: boolean }): Promise<{ uri: string }>
}

const Filesystem = shellPlugin<FileService>('Filesystem', { limitMs: postcardStageTimeoutMs })
/**
 * A person may take any time to choose a target, so this call is declared as waiting for a person,
 * without the time limit that file writing has.
 */
const Share = shellPlugin<SharePlugin>('Share', { waitsFor: { share: 'a person' } })

type Enter = (stage: PostcardStage) => void
type Caption = { title: string; text: string }

const KEEP_DOWNLOAD_MS = 1000

const fieldOf = (error: unknown, name: string): unknown =>
  typeof error === 'object' && error !== null ? Reflect.get(error, name) : undefined

async function renderPostcardPng(card: Postcard): Promise<Blob> {
  const { label, body } = postcardFonts()
  // The photo, the stamp's sheet and the fonts load side by side, and the first failure rejects
  // the whole. Each font is asked for the characters it has to show, plus "…", which shortening a
  // line can add. A card without text asks for a space, so the request is never empty.
  const [photo, sheet] = await Promise.all([
    loadPostcardPhoto(card.photoUrl),
    loadPostcardDecoration(card.stamp.sheetUrl),
    runPostcardStage('fonts', () =>
      Promise.all([loadFont(label, `${card.sceneLabel}${card.signature}…`), loadFont(body, card.text || ' ')]),
    ),
  ])
  return encodePostcardPng(drawPostcard(card, photo, sheet))
}

async function sharePostcardFile(png: Blob, fileName: string, caption: Caption, enter: Enter): Promise<boolean> {
  enter('file_read')
  const data = await runPostcardStage('file_read', (signal) => readBlobAsBase64(png, signal))
  enter('file_write')
  const path = `share/${fileName}`
  // The plugin takes the contents as a string, hence the base64 text. `recursive` creates the
  // `share` folder if it isn't there yet.
  const { uri } = await Filesystem.writeFile({ path, data, directory: 'CACHE', recursive: true })
  enter('native_share')
  try {
    await Share.share({ ...caption, files: [uri] })
    return true
  } catch (error) {
    // Dismissing the native sheet arrives as an error whose message contains "cancel" in some
    // spelling, such as "Share canceled". Other errors go on to the report.
    if (/cancel/i.test(String(fieldOf(error, 'message')))) return false
    throw error
  }
}

/**
 * Returns false if the browser can't share the picture: the caller must then download it. Dismissing the share sheet is
 * no failure.
 */
async function shareInBrowser(png: Blob, fileName: string, caption: Caption, enter: Enter): Promise<boolean> {
  const files = [new File([png], fileName, { type: 'image/png' })]
  // A browser without `canShare` yields undefined here, not false, and so still gets to try
  // `share`.
  if (!navigator.share || navigator.canShare?.({ files }) === false) return false
  enter('web_share')
  // Dismissal counts as handled, or the player would get a download they had just declined. Any
  // other rejection gives false and so leads to the download.
  return navigator.share({ ...caption, files }).then(
    () => true,
    (error: unknown) => fieldOf(error, 'name') === 'AbortError',
  )
}

function downloadPostcard(png: Blob, fileName: string): void {
  const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(png), download: fileName })
  document.body.append(link)
  link.click()
  link.remove()
  // The browser may still be reading the picture after the click, so its address stays valid for
  // another second.
  setTimeout(() => URL.revokeObjectURL(link.href), KEEP_DOWNLOAD_MS)
}

function reportFailure(error: unknown, entered: PostcardStage): void {
  const known = error instanceof PostcardExportError ? error : null
  // The stage named by the error comes first: while the photo, sheet and fonts load, `entered`
  // still says `render`.
  const stage = known?.stage ?? entered
  const code = fieldOf(error, 'code')
  // Only codes that look like constants reach the report. `UNIMPLEMENTED` passes, but a code with
  // spaces or small letters becomes null, which keeps free text out.
  const nativeCode = typeof code === 'string' && /^[A-Z\d_-]{1,64}$/.test(code) ? code : null
  // File stages count as the device's trouble, not a bug, except for `UNIMPLEMENTED`, which would
  // recur on every attempt.
  const isEnvironment =
    nativeCode !== 'UNIMPLEMENTED' && (environmentKind(error) || stage === 'file_read' || stage === 'file_write')
  // Doesn't report the original error: it may contain the file's name, which includes the sender's name.
  reportError(new Error(`Postcard ${stage} failed`), {
    stage: `postcard_${stage}`,
    errorClass: known?.errorClass ?? (isEnvironment ? 'environment' : 'bug'),
    fingerprint: ['postcard-export', stage, nativeCode ?? 'unknown'],
    tags: { failure: known?.failure ?? 'failed', native_code: nativeCode },
  })
}

/**
 * Replaces characters that file systems forbid and cuts the name to 32 code points, so that an
 * emoji isn't split in half. "A/B" with media 7 gives `postcard-A_B-7.png`; an empty name without
 * media gives `postcard-role-image.png`.
 */
export function postcardFileName(senderName: string, mediaId?: number | null): string {
  const sender = Array.from((senderName || 'role').replace(/[\\/:*?"<>|]/g, '_')).slice(0, 32)
  return `postcard-${sender.join('')}-${mediaId ?? 'image'}.png`
}

/** Returns false if the export failed. Dismissing the share sheet is no failure. */
export async function exportPostcard(card: Postcard): Promise<boolean> {
  let stage: PostcardStage = 'render'
  const enter: Enter = (next) => void (stage = next)
  const title = translate('phone.postcard.share_title', { name: card.senderName })
  const caption = { title, text: card.text || card.sceneLabel }
  const fileName = postcardFileName(card.senderName, card.mediaId)
  try {
    const png = await renderPostcardPng(card)
    // The result is dropped on purpose: false only means that the player closed the sheet.
    if (isNativeApp()) await sharePostcardFile(png, fileName, caption, enter)
    else if (!(await shareInBrowser(png, fileName, caption, enter))) {
      enter('download')
      downloadPostcard(png, fileName)
    }
    return true
  } catch (error) {
    reportFailure(error, stage)
    return false
  }
}
