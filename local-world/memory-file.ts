/** Keeps the memory in one file that is whole at any moment: written beside it, flushed, then put in its place. */
import { existsSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { mkdir, open, rename } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { Memory } from './memory'

export interface MemoryFile {
  memory: Memory
  save(): Promise<void> // resolves once everything up to this call can't be lost any more
  close(): Promise<void>
}

const LOCK_LIFE = 60_000 // a lock whose city hasn't saved for this long is left over

const isAlive = (pid: number) => {
  try {
    process.kill(pid, 0)
    return pid !== process.pid
  } catch {
    return false
  }
}

/** Two cities writing one file would each undo the other's work. */
function isTaken(lock: string): boolean {
  if (!existsSync(lock)) return false
  return isAlive(Number(readFileSync(lock, 'utf8'))) && Date.now() - statSync(lock).mtimeMs < LOCK_LIFE
}

export function openMemoryFile(file: string | undefined, empty: () => Memory, log: (line: string) => void): MemoryFile {
  const nowhere = () => ({ memory: empty(), save: async () => {}, close: async () => {} })
  if (!file) return nowhere()
  const lock = `${file}.lock`
  if (isTaken(lock)) {
    log(`Another city keeps ${file}; this one forgets everything when it closes.`)
    return nowhere()
  }
  const memory = read(file, log) ?? empty()

  async function write() {
    const text = JSON.stringify(memory)
    await mkdir(dirname(file!), { recursive: true })
    writeFileSync(lock, String(process.pid))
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
  /** Whoever asks while a write runs shares the next one. */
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
      rmSync(lock, { force: true })
    },
  }
}

function read(file: string, log: (line: string) => void): Memory | null {
  if (!existsSync(file)) return null
  try {
    const memory: Memory = JSON.parse(readFileSync(file, 'utf8'))
    if (memory.version === 1) return memory
  } catch {
    // put aside below, like one of another version
  }
  const aside = `${file}.${Date.now()}.old`
  renameSync(file, aside)
  log(`${file} can't be read by this city; it was put aside as ${aside}.`)
  return null
}
