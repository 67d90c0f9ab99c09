/** What was last drawn of a family. It is only believed as far as the files on disk agree with it. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { WORK_FOLDER, writeWhole, type Sums } from './output'

export interface FamilyRecord {
  print: string // of all its code; empty while a picture is missing
  pictures: Record<string, Sums> // by the print of each
}

const fileOf = (family: string) => `${WORK_FOLDER}/records/${family}.json`

export function readRecord(root: string, family: string): FamilyRecord {
  try {
    return JSON.parse(readFileSync(join(root, fileOf(family)), 'utf8'))
  } catch {
    return { print: '', pictures: {} }
  }
}

export const writeRecord = (root: string, family: string, record: FamilyRecord): void =>
  writeWhole(root, fileOf(family), Buffer.from(JSON.stringify(record)))
