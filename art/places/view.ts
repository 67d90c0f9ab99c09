/** node scripts/run.mjs art/places/view.ts restaurant …: pictures of places to look at, in .drawn/look. */
import { mkdirSync, writeFileSync } from 'node:fs'
import type { Canvas } from '../tools/canvas'
import { faultsOf } from './check'
import { compose } from './compose'
import { PLACES } from './places'
import { crowd, plan, show } from './show'

mkdirSync('.drawn/look', { recursive: true })
const names = process.argv.slice(2)
for (const name of names.length ? names : Object.keys(PLACES)) {
  const place = PLACES[name]
  if (!place) throw new Error(`There is no place called ${name}`)
  const composed = compose(place)
  const poses = composed.data.interactions.filter((point) => point.class === 'pose')
  const empty = show(composed)
  const write = (view: string, picture: Canvas) =>
    writeFileSync(`.drawn/look/${name}${view}.png`, picture.scaled(Math.max(1, Math.floor(1200 / place.w))).png())
  write('', show(composed, crowd(poses, poses.length > 24 ? 2 : 1)))
  write('-empty', empty)
  write('-plan', plan(empty, composed))
  const faults = faultsOf(name, composed.data, [place.w, place.h], composed.furniture)
  console.log(`${name}: ${poses.length} poses`, ...faults.map((text) => `\n  ${text}`))
}
