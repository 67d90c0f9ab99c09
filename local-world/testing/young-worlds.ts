/**
 * Vitest's global setup. Simulates the cities' first day once for each test run, and stores the result in a file. Test
 * runs can share such a file: the environment variable `YOUNG_WORLDS` then contains its path.
 */
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { serialize } from 'node:v8'
import type { TestProject } from 'vitest/node'
import { liveYoungWorlds } from '../past'

export default function setup(project: TestProject): () => void {
  const named = process.env.YOUNG_WORLDS
  const file = named ?? join(mkdtempSync(join(tmpdir(), 'young-worlds-')), 'worlds')
  if (!existsSync(file)) writeFileSync(file, serialize(liveYoungWorlds()))
  process.env.YOUNG_WORLDS = file
  project.onTestsRerun(() => void delete process.env.YOUNG_WORLDS) // the code may have changed: simulate again
  return () => void (named ?? rmSync(dirname(file), { recursive: true }))
}
