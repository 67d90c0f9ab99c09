/** The first card of a newcomer's story. */
import type { Resident } from '../memory'
import { broughtAlong } from '../readings/belongings'
import { fill, say } from '../words'
import type { Stage } from './stage'
import { newId, openCard, remember, write, writePhase } from './story'

const REASON = say(
  'Two bags, one key, and a street I only know from a map.',
  '两个包，一把钥匙，一条只在地图上见过的街。',
)
const OFF_THE_BUS = say(
  '{name} steps off the bus on Willow Street. It smells of bread here.',
  '{name}在柳树街下了车，空气里有面包香。',
)

export function tellArrival(stage: Stage, me: Resident) {
  const { world } = stage
  const title = fill(say('Arriving in {city}', '来到{city}'), { city: world.name })
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  write(stage, me, card, { decision: { reason: REASON[world.locale], mood: say('excited', '激动')[world.locale] } })
  const lines = [fill(OFF_THE_BUS, { name: me.name }), ...broughtAlong(world, me)]
  const items = lines.map((content, index) => ({
    record_type: 'event_output',
    content,
    ...(index === lines.length - 1 && { guide_key: 'employment' }),
  }))
  writePhase(stage, me, card, { kind: 'event', name: title }, items)
  remember(stage, me, { group: 'housing', text: say('Moved into a flat in Willow Court', '搬进了柳苑的一间公寓') })
  me.tour = 0
}
