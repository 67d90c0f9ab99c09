/** Pictures that operators upload. They are stored beside the city's file, under generated names. */
import { randomUUID } from 'node:crypto'
import { mkdir, readFile, rm, writeFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import { refuse } from '../ground/refusal'

const MOST_BYTES = 5 * 2 ** 20
const FORM_BYTES = 16 * 1024 // allowed for the form data around the file

/** The first bytes tell a picture's type: its name or its declared type may be false. */
const BEGINNINGS = { png: /^89504e470d0a1a0a/, jpeg: /^ffd8ff/, webp: /^52494646.{8}57454250/ }
const NAME = /^[\da-f-]{36}\.(png|jpeg|webp)$/

export interface Uploads {
  keep(picture: Buffer): Promise<string> // returns the stored file's name, a new one each time
  read(name: string): Promise<{ bytes: Buffer; type: string } | null>
  drop(name: string): Promise<void>
}

/** Without a folder, pictures are kept in memory until the city closes. */
export function openUploads(folder: string | undefined): Uploads {
  const held = new Map<string, Buffer>()
  return {
    async keep(picture) {
      const beginning = picture.subarray(0, 12).toString('hex')
      const [kind] =
        Object.entries(BEGINNINGS).find(([, pattern]) => pattern.test(beginning)) ??
        refuse(400, 'This is no PNG, JPEG or WebP picture.', '文件不是 PNG、JPEG 或 WebP 图片。')
      const name = `${randomUUID()}.${kind}`
      if (folder) {
        await mkdir(folder, { recursive: true, mode: 0o700 })
        await writeFile(join(folder, name), picture, { mode: 0o600, flush: true })
      } else held.set(name, picture)
      return name
    },
    async read(name) {
      const kind = NAME.exec(name)?.[1]
      const bytes = kind && (folder ? await readFile(join(folder, name)).catch(() => null) : held.get(name))
      return bytes ? { bytes, type: `image/${kind}` } : null
    },
    async drop(name) {
      held.delete(name)
      if (folder && NAME.test(name)) await rm(join(folder, name), { force: true })
    },
  }
}

/** The form's field `file`, or null. If the upload isn't allowed, its body is read but not kept. */
export async function readUpload(request: IncomingMessage, allowed: boolean): Promise<Buffer | null> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (allowed && size <= MOST_BYTES + FORM_BYTES) chunks.push(chunk)
  }
  if (!allowed) return null
  const headers = { 'Content-Type': request.headers['content-type'] ?? '' }
  const form = await new Response(Buffer.concat(chunks), { headers }).formData().catch(() => null)
  const file = form?.get('file')
  if (size > MOST_BYTES + FORM_BYTES || (file instanceof Blob && file.size > MOST_BYTES))
    refuse(413, 'A picture may have 5 MB at most.', '图片不能超过 5MB。')
  return file instanceof Blob ? Buffer.from(await file.arrayBuffer()) : null
}
