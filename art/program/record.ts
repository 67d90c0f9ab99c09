/** Records which pictures of a family have been drawn. If a picture's files no longer match, it is drawn again. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { WORK_FOLDER, writeWhole, type Sums } from './output'

export interface FamilyRecord {
  fingerprint: string // of all the family's code; empty while a picture is missing
  pictures: Record<string, Sums> // the files' checksums, by the fingerprint of each picture
}

const fileOf = (family: string) => `${WORK_FOLDER}/records/${family}.json`

export function readRecord(root: string, family: string): FamilyRecord {
  try {
    return JSON.parse(readFileSync(join(root, fileOf(family)), 'utf8'))
  } catch {
    return { fingerprint: '', pictures: {} }
  }
}

export const writeRecord = (root: string, family: string, record: FamilyRecord): void =>
  writeWhole(root, fileOf(family), Buffer.from(JSON.stringify(record)))
