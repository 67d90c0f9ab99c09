/** Checks and holds the QR code image that an operator has chosen, until it is uploaded or discarded. */
import { onScopeDispose, ref, shallowRef } from 'vue'
import { guardUnsavedInput } from '@/app/start/version-reload'
import { imageAt } from '@/app/waiting/files'

/**
 * A file passes on its reported type or its file name extension, since either list alone is enough
 * in the check below.
 */
export const QR_TYPES = ['image/png', 'image/jpeg', 'image/webp']
const EXTENSIONS = ['png', 'jpg', 'jpeg', 'webp']
const MB = 1024 * 1024
const [LEAST_SIDE, MOST_SIDE] = [64, 4096]

/**
 * Takes the part after the last dot, so "code.old.PNG" gives "png". A name without a dot gives an
 * empty string.
 */
const extensionOf = ({ name }: File) => /\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? ''

export function describeFile(file: File): string {
  const type = file.type.replace('image/', '') || extensionOf(file) || 'IMAGE'
  return `${type.toUpperCase()} · ${(file.size / MB).toFixed(2)} MB`
}

function fileProblem(file: File): string {
  if (!QR_TYPES.includes(file.type) && !EXTENSIONS.includes(extensionOf(file))) return '仅支持 PNG、JPEG 或 WebP 图片。'
  if (file.size > 5 * MB) return '二维码图片不能超过 5MB。'
  return file.size ? '' : '不能上传空文件。'
}

async function pictureProblem(address: string): Promise<string> {
  // A load that fails becomes null, so a renamed file that is no image gets its own message
  // instead of a rejected promise.
  const image = await imageAt(address).catch(() => null)
  if (!image) return '文件不是有效的图片，请重新选择。'
  const sides = [image.naturalWidth, image.naturalHeight]
  // Both limits are inclusive: 64 × 4096 passes, 63 × 200 does not.
  if (sides.every((side) => side >= LEAST_SIDE && side <= MOST_SIDE)) return ''
  return `二维码图片边长需在 ${LEAST_SIDE}–${MOST_SIDE} 像素之间，这张是 ${sides.join('×')}。`
}

export function useQrSelection(refuse: (problem: string) => void) {
  const chosen = shallowRef<{ file: File; preview: string } | null>(null)
  const previewFailed = ref(false)
  // Numbers the choices. Each discard raises it, which lets a slow check notice that its file has
  // been replaced or dropped.
  let token = 0

  function discardQrSelection(): void {
    token += 1
    if (chosen.value) URL.revokeObjectURL(chosen.value.preview)
    chosen.value = null
    previewFailed.value = false
  }
  onScopeDispose(discardQrSelection)
  onScopeDispose(guardUnsavedInput(() => chosen.value !== null))

  async function chooseQrFile(file: File): Promise<void> {
    discardQrSelection()
    const unfit = fileProblem(file)
    if (unfit) return refuse(unfit)
    // Must be read after the discard above, which has just raised the number.
    const turn = token
    const preview = URL.createObjectURL(file)
    const problem = await pictureProblem(preview)
    if (turn === token && !problem) {
      chosen.value = { file, preview }
      previewFailed.value = false // the previous image may have failed to load
      return
    }
    // Reached by a refused file and by an overtaken one. Both release their preview, but only the
    // current choice may report its problem.
    URL.revokeObjectURL(preview)
    if (turn === token) refuse(problem)
  }

  return { chosen, previewFailed, chooseQrFile, discardQrSelection }
}
