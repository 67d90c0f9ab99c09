/** npm run bench [word]: one line a figure: name, value, unit, and the ratio to its reference measured in the same run. */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { drawPictures } from '../art/draw'

export interface Figure {
  name: string
  value: number
  unit: string
  ratio?: number // to the reference
  limit?: number // the ratio, or without one the value, must not be above it
}

const word = process.argv[2] ?? ''
const files = ['src', 'art', 'local-world', 'dev', 'e2e']
  .flatMap((folder) => readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)))
  .filter((file) => file.endsWith('.bench.ts') && file.includes(word))
  .sort()
if (!files.length) {
  console.error(`No benchmark has "${word}" in its path.`)
  process.exit(1)
}
await drawPictures()
for (const file of files) {
  const { measure }: { measure(): Promise<Figure[]> } = await import(pathToFileURL(file).href)
  for (const { name, value, unit, ratio, limit } of await measure()) {
    const late = limit !== undefined && (ratio ?? value) > limit
    if (late) process.exitCode = 1
    console.log(
      [
        name,
        Number(value.toPrecision(3)),
        unit,
        ratio === undefined ? '-' : `×${ratio.toFixed(2)}`,
        late ? `above ${limit}` : '',
      ]
        .join('\t')
        .trimEnd(),
    )
  }
}
