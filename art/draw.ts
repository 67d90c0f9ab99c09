/** npm run draw [family …]: draws every picture that is missing or out of date, on all cores. */
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { dirname, join } from 'node:path'
import { Worker } from 'node:worker_threads'
import { FAMILIES } from './families'

const RECORD = '.drawn/record.json' // first file of a picture → what it was drawn from

export interface Job {
  family: string
  index: number
  key: string
  print: string
}

function filesBelow(path: string): string[] {
  return statSync(path).isFile() ? [path] : readdirSync(path).flatMap((name) => filesBelow(join(path, name)))
}

function fingerprint(paths: string[]): string {
  const hash = createHash('sha256')
  for (const file of paths.flatMap(filesBelow).sort()) hash.update(file).update(readFileSync(file))
  return hash.digest('hex')
}

export async function drawPictures(
  names: string[] = Object.keys(FAMILIES),
  onProgress: (done: number, all: number) => void = () => {},
): Promise<number> {
  const record: Record<string, string> = existsSync(RECORD) ? JSON.parse(readFileSync(RECORD, 'utf8')) : {}
  const jobs: Job[] = []
  for (const name of names) {
    const family = await FAMILIES[name]!()
    const code = fingerprint(['art/tools', 'art/palette.json', ...family.code])
    family.pictures().forEach(({ files, data }, index) => {
      const print = createHash('sha256')
        .update(code)
        .update(JSON.stringify([files, data]))
        .digest('hex')
      const key = files[0]!
      if (record[key] !== print || !files.every((file) => existsSync(file)))
        jobs.push({ family: name, index, key, print })
    })
  }
  if (!jobs.length) return 0
  let next = 0
  let done = 0
  await Promise.all(
    Array.from(
      { length: Math.min(availableParallelism(), jobs.length) },
      () =>
        new Promise<void>((resolve, reject) => {
          const worker = new Worker(new URL('worker.mjs', import.meta.url))
          const hand = () => worker.postMessage(jobs[next++] ?? null)
          worker.on('error', reject)
          worker.on('exit', () => resolve())
          worker.on('message', (job: Job) => {
            record[job.key] = job.print
            onProgress(++done, jobs.length)
            hand()
          })
          hand()
        }),
    ),
  )
  mkdirSync(dirname(RECORD), { recursive: true })
  writeFileSync(RECORD, JSON.stringify(record))
  return jobs.length
}

if (process.argv[1]?.endsWith('art/draw.ts')) {
  const names = process.argv.slice(2)
  const count = await drawPictures(names.length ? names : undefined, (done, all) => {
    if (process.stdout.isTTY) process.stdout.write(`\rDrawing pictures … ${done} of ${all}`)
  })
  console.log(count ? `\nDrew ${count} pictures.` : 'Every picture is up to date.')
}
