/** Saves the city's memory atomically: writes a temporary file, flushes it, then renames it over the old one. */
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { existsSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { mkdir, open, rename } from 'node:fs/promises'
import { connect, createServer, type Server } from 'node:net'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import type { Memory } from './memory'

interface MemoryFile {
  memory: Memory
  save(): Promise<void> // resolves once everything up to this call is safely on disk; without a file, at once
  close(): Promise<void>
}

/**
 * Locks the file, because two cities writing it would undo each other's work. The lock is a socket: the system frees it
 * even when the city is killed. A file with a process id would remain, and process ids are reused.
 */
async function claim(file: string): Promise<Server | null> {
  const id = createHash('sha256').update(resolve(file)).digest('hex').slice(0, 16)
  const socket = process.platform === 'win32' ? String.raw`\\.\pipe\city-${id}` : join(tmpdir(), `city-${id}.sock`)
  for (let tries = 0; tries < 3; tries += 1) {
    const server = createServer((caller) => caller.destroy())
    const listening = once(server, 'listening')
    server.listen(socket).unref()
    if (await succeeds(listening)) return server
    const caller = connect(socket)
    const isHeld = await succeeds(once(caller, 'connect'))
    caller.destroy()
    if (isHeld) return null
    rmSync(socket, { force: true })
  }
  return null
}

const succeeds = (attempt: Promise<unknown>) =>
  attempt.then(
    () => true,
    () => false,
  )

export async function openMemoryFile(
  file: string | undefined,
  empty: () => Memory,
  log: (line: string) => void,
): Promise<MemoryFile> {
  const nowhere = () => ({ memory: empty(), save: async () => {}, close: async () => {} })
  if (!file) return nowhere()
  const claimed = await claim(file)
  if (!claimed) {
    log(`Another city is using ${file}; this one will not save its data.`)
    return nowhere()
  }
  const memory = read(file, log) ?? empty()

  async function write() {
    const text = JSON.stringify(memory)
    await mkdir(dirname(file!), { recursive: true, mode: 0o700 })
    const next = await open(`${file}.next`, 'w', 0o600)
    try {
      await next.writeFile(text)
      await next.sync()
    } finally {
      await next.close()
    }
    await rename(`${file}.next`, file!)
    const folder = await open(dirname(file!)).catch(() => null) // some systems can't open folders
    await folder?.sync().catch(() => {})
    await folder?.close()
  }

  let writing: Promise<void> = Promise.resolve()
  let queued: Promise<void> | null = null
  /** Calls made while a write is running share the next write. */
  const save = () =>
    (queued ??= writing
      .catch(() => {})
      .then(() => {
        queued = null
        writing = write()
        return writing
      }))

  return {
    memory,
    save,
    async close() {
      await save()
      claimed.close()
    },
  }
}

function read(file: string, log: (line: string) => void): Memory | null {
  if (!existsSync(file)) return null
  try {
    const memory: Memory = JSON.parse(readFileSync(file, 'utf8'))
    if (memory.version === 5) return memory
  } catch {
    // a damaged file is renamed below, like one of another version
  }
  const aside = `${file}.${Date.now()}.old`
  renameSync(file, aside)
  log(`${file} can't be read by this city; it was renamed to ${aside}.`)
  return null
}
