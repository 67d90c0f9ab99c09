/** The tasks of a worker thread. Only workers run drawing code, so a server in the main thread isn't blocked. */
import { crc32 } from 'node:zlib'
import { drawChecked, loadFamily, type Picture } from '../family'
import { writeWhole, type Sums } from './output'
import { planOf, type Planned } from './plan'
import type { Sources } from './sources'

export interface FamilyAddress {
  name: string
  module: string
}

const listed = new Map<string, Picture[]>()

async function plan({ name, module }: FamilyAddress, sources: Sources): Promise<Planned[]> {
  return planOf(await loadFamily(name, module), sources)
}

async function draw({ name, module }: FamilyAddress, firstFile: string, root: string): Promise<Sums> {
  const pictures = listed.get(name) ?? (await loadFamily(name, module)).pictures()
  listed.set(name, pictures)
  const picture = pictures.find(({ files }) => files[0] === firstFile)
  if (!picture) throw new Error('its family changed while it was being drawn')
  const sums: Sums = {}
  for (const [file, bytes] of Object.entries(drawChecked(picture))) {
    writeWhole(root, file, bytes)
    sums[file] = crc32(bytes)
  }
  return sums
}

export const tasks = { plan, draw }
export type Tasks = typeof tasks
