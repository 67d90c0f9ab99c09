/** Draws one picture after another until it is handed nothing more. */
import { mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { parentPort, threadId } from 'node:worker_threads'
import type { Job } from './draw'
import { FAMILIES } from './families'

parentPort!.on('message', async (job: Job | null) => {
  if (!job) return parentPort!.close()
  const picture = (await FAMILIES[job.family]!()).pictures()[job.index]!
  for (const [file, bytes] of Object.entries(picture.draw())) {
    mkdirSync(dirname(file), { recursive: true })
    // Whoever reads meanwhile sees the old file or the new one, never half of it.
    const draft = `${file}.${process.pid}-${threadId}`
    writeFileSync(draft, bytes)
    renameSync(draft, file)
  }
  parentPort!.postMessage(job)
})
