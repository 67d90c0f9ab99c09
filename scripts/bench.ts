/** npm run bench [word]: one line a figure: name, value, unit, and the ratio to its reference measured in the same run. */
import { pathToFileURL } from 'node:url'
import { drawPictures } from '../art/draw'
import { ownFiles } from './own-files'

export interface Figure {
  name: string
  value: number
  unit: string
  ratio?: number // to the reference
  limit?: number // the ratio, or without one the value, must not be above it
}

const word = process.argv[2] ?? ''
const files = ownFiles('.bench.ts', word)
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
