/** npm run bench [word]: one line a figure: name, value, unit, and the ratio to its reference measured in the same run. */
import { readdirSync } from 'node:fs'
import { pathToFileURL } from 'node:url'

export interface Figure {
  name: string
  value: number
  unit: string
  ratio?: number // to the reference
  limit?: number // the ratio, or without one the value, must not be above it
}

const word = process.argv[2] ?? ''
const files = readdirSync('.', { recursive: true, encoding: 'utf8' })
  .filter((file) => /^(src|art|local-world|e2e)\/.*\.bench\.ts$/.test(file) && file.includes(word))
  .sort()
for (const file of files) {
  const { measure } = (await import(pathToFileURL(file).href)) as { measure(): Promise<Figure[]> }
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
