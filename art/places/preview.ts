/** `npm run place -- restaurant …` checks places and writes pictures of them to look at. Without a name: all places. */
import { mkdirSync, writeFileSync } from 'node:fs'
import type { Canvas } from '../tools/canvas'
import { faultsOf } from './check'
import { compose } from './compose'
import { crowd } from './crowd'
import { PLACES } from './places'
import { mapOverlay } from './map-overlay'
import { show } from './show'

const FOLDER = '.drawn/places'

mkdirSync(FOLDER, { recursive: true })
const asked = process.argv.slice(2)
for (const asset of asked.length ? asked : Object.keys(PLACES)) {
  const place = PLACES[asset]
  if (!place) throw new Error(`There is no place called ${asset}. There are: ${Object.keys(PLACES).join(', ')}`)
  const composed = compose(place)
  const poses = composed.data.interactions.filter((point) => point.class === 'pose')
  const write = (view: string, picture: Canvas) =>
    writeFileSync(`${FOLDER}/${asset}${view}.png`, picture.scaled(place.w < 600 ? 3 : 2).png())
  const running = Object.fromEntries(
    composed.standing.filter(({ piece }) => piece.states?.running).map(({ piece }) => [piece.name, 1]),
  )
  const full = show(composed, crowd(poses), running)
  write('', show(composed, crowd(poses, 20), running))
  write('-full', full)
  write('-overlay', mapOverlay(full, composed))
  if (place.shell) write('-shell', show(composed, crowd(poses, 20, 'renovating'), {}, 'renovating'))

  const faults = faultsOf(asset, composed)
  console.log(`${FOLDER}/${asset}.png: ${poses.length} poses`, ...faults.map((fault) => `\n  ${fault}`))
  if (faults.length) process.exitCode = 1
}
