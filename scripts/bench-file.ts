/** Runs one `.bench.ts` file, and sends its figures to `bench.ts`, which has started this process. */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Figure } from './bench'

const { measure }: { measure(): Promise<Figure[]> } = await import(pathToFileURL(resolve(process.argv[2]!)).href)
process.send?.(await measure())
process.disconnect()
