/** npm run draw [family …]: draws every picture that is missing or out of date, on all cores. */
import { existsSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { removeAssetVersions } from '../scripts/asset-versions'
import { BUILT } from '../scripts/build-if-changed'
import { FAMILIES } from './families'
import { areIntact, removeOthers } from './program/output'
import type { Planned } from './program/plan'
import { Pool } from './program/pool'
import { readRecord, writeRecord, type FamilyRecord } from './program/record'
import { fingerprintOf, readSources } from './program/sources'
import type { FamilyAddress } from './program/tasks'

/** The families to draw, as in families.ts, and the project's root folder. Tests use others. */
export interface Studio {
  families: Record<string, string>
  root: string
}

/**
 * What findWork passes on to the drawing step. `drawn` holds the file sums by picture fingerprint,
 * starts with the pictures that can be kept and grows as those in `due` are drawn. `files` covers
 * both groups, so that removeOthers spares them.
 */
interface Work {
  family: FamilyAddress
  fingerprint: string
  files: string[]
  drawn: FamilyRecord['pictures']
  due: Planned[]
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

async function findWork(pool: Pool, name: string, { families, root }: Studio): Promise<Work> {
  const module = families[name]
  if (!module) throw new Error(`there is no such family, only ${Object.keys(families).join(', ')}`)
  const family = { name, module }
  const sources = readSources('package-lock.json', readSources(module))
  const fingerprint = fingerprintOf(sources)
  const record = readRecord(root, name)
  const intact = Object.fromEntries(Object.entries(record.pictures).filter(([, sums]) => areIntact(root, sums)))
  // The shortcut skips planning in the pool. It needs an unchanged family fingerprint and also
  // every recorded picture intact, since one damaged or deleted file has to be drawn again.
  if (record.fingerprint === fingerprint && Object.keys(record.pictures).every((picture) => picture in intact))
    return { family, fingerprint, files: Object.values(intact).flatMap(Object.keys), drawn: intact, due: [] }

  const planned = await pool.run('plan', family, sources)
  const work: Work = { family, fingerprint, files: planned.flatMap(({ files }) => files), drawn: {}, due: [] }
  // Pictures are matched by their own fingerprints, so a change of sources need not redraw the
  // whole family: with ten planned and nine still intact under the same fingerprint, only one
  // becomes due.
  for (const picture of planned) {
    const sums = intact[picture.fingerprint]
    if (sums) work.drawn[picture.fingerprint] = sums
    else work.due.push(picture)
  }
  return work
}

/** Returns the number of pictures drawn. A failure doesn't stop the others: one error at the end names all failures. */
export async function drawPictures(
  names?: string[],
  onProgress: (done: number, all: number) => void = () => {},
  studio: Studio = { families: FAMILIES, root: '.' },
): Promise<number> {
  const pool = new Pool()
  const failures: string[] = []
  // The handler notes the error and resolves to undefined. Without it, the first rejection would
  // end Promise.all while other pictures are still being drawn.
  const failed = (what: string) => (error: unknown) => void failures.push(`${what}: ${messageOf(error)}`)
  try {
    const asked = names ?? Object.keys(studio.families)
    const found = await Promise.all(asked.map((name) => findWork(pool, name, studio).catch(failed(name))))
    const works = found.filter((work) => work !== undefined)
    // Tidying up needs the files of all families. If only some were asked for, or one could not be
    // planned, the pictures of the absent ones would count as leftovers and be removed.
    if (!names && !failures.length) removeOthers(studio.root, new Set(works.flatMap(({ files }) => files)))

    const all = works.flatMap(({ due }) => due).length
    let done = 0
    const finish = async ({ family, fingerprint, drawn, due }: Work) => {
      // The first file is enough to tell the pool which picture to draw. This `fingerprint` is the
      // picture's and hides the family's from the enclosing function.
      const drawOne = async ({ files: [file = ''], fingerprint }: Planned) => {
        const sums = await pool.run('draw', family, file, studio.root).catch(failed(file))
        if (sums) drawn[fingerprint] = sums
        // Failures count as done too, so the progress still reaches `all`.
        onProgress(++done, all)
      }
      await Promise.all(due.map(drawOne))
      // After a failure the family's fingerprint is left blank, so that the next run plans it
      // again, but the pictures that worked are recorded and kept.
      const isWhole = due.every((picture) => picture.fingerprint in drawn)
      writeRecord(studio.root, family.name, { fingerprint: isWhole ? fingerprint : '', pictures: drawn })
    }
    await Promise.all(works.map(finish))
    // Thrown only after every family has written its record, so finished work survives the error.
    if (failures.length) throw new Error(`Not everything could be drawn.\n\n${failures.join('\n\n')}`)
    return all
  } finally {
    await pool.close()
  }
}

// True only when this module is the script being run, so importing drawPictures starts nothing.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const names = process.argv.slice(2)
  try {
    const count = await drawPictures(names.length ? names : undefined, (done, all) => {
      if (process.stdout.isTTY) process.stdout.write(`\rDrawing pictures … ${done} of ${all}${done < all ? '' : '\n'}`)
    })
    // Otherwise browsers would keep the old pictures while `npm start` runs.
    if (count && existsSync(`${BUILT}/index.html`)) removeAssetVersions(BUILT)
    console.log(count ? `Drew ${count} ${count > 1 ? 'pictures' : 'picture'}.` : 'Every picture is up to date.')
  } catch (error) {
    console.error(messageOf(error))
    process.exitCode = 1
  }
}
