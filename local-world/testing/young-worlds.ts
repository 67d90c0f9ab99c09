/** Lives the first days of the young cities once for a whole run of tests. */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { serialize } from 'node:v8'
import type { TestProject } from 'vitest/node'
import { liveYoungWorlds } from '../past'

export default function setup(project: TestProject): () => void {
  const folder = mkdtempSync(join(tmpdir(), 'young-worlds-'))
  const file = join(folder, 'worlds')
  writeFileSync(file, serialize(liveYoungWorlds()))
  process.env.YOUNG_WORLDS = file
  project.onTestsRerun(() => void delete process.env.YOUNG_WORLDS) // the code has changed: each test lives them itself
  return () => rmSync(folder, { recursive: true })
}
