/** The first card of a newcomer's story. */
import type { Resident } from '../memory'
import { broughtAlong } from '../readings/belongings'
import { jobTitle } from '../readings/jobs'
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
const WITH_A_CAT = say('Off the bus, with two bags and {cat} in a basket', '拎着两个包下了车，篮子里是{cat}')

/**
 * The card is opened first because both writes below go into it: the decision with its reason and
 * mood, then the event with its lines.
 */
export function tellArrival(stage: Stage, me: Resident) {
  const { world } = stage
  const title = fill(say('Arriving in {city}', '来到{city}'), { city: world.name })
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  // Reason and mood are picked in the world's language here, while the title and the lines are
  // passed on in both.
  write(stage, me, card, { decision: { reason: REASON[world.locale], mood: say('excited', '激动')[world.locale] } })
  // The bus line comes first. The last line carries the `guide_key`, so if nothing was brought
  // along, the bus line itself gets it.
  const lines = [fill(OFF_THE_BUS, { name: me.name }), ...broughtAlong(world, me)]
  const items = lines.map((content, index) => ({
    record_type: 'event_output',
    content,
    ...(index === lines.length - 1 && { guide_key: 'employment' }),
  }))
  writePhase(stage, me, card, { kind: 'event', name: title }, items)
  rememberArrival(stage, me)
  me.tour = 0
}

/** A newcomer's first recap, which is the first thing that its player reads. */
function rememberArrival(stage: Stage, me: Resident) {
  // Either may be missing: without a cat or a job its memory is left out, and the one about the
  // flat is kept in any case.
  const [cat, job] = [me.details.cats?.[0]?.name, me.job && jobTitle(me.job.posting)]
  if (cat) remember(stage, me, { group: 'routine', text: fill(WITH_A_CAT, { cat }) })
  remember(stage, me, { group: 'housing', text: say('Moved into a flat in Willow Court', '搬进了柳苑的一间公寓') })
  if (job)
    remember(stage, me, { group: 'work', text: fill(say('A job is waiting: {job}', '有份工作在等着：{job}'), { job }) })
}
