/** A newcomer's first moments in the street, and the first card of its story. */
import { PACE } from '../../ground/game-time'
import type { Life, Stage } from '../../ground/stage'
import { callName, fill, say } from '../../ground/words'
import type { Resident } from '../../memory'
import { isMet } from '../../state/player/absence'
import { showEvening } from '../../state/phone/singer'
import { newId, openCard, remember, write, writePhase } from '../../state/story/story'
import { jobTitle } from '../../state/work/jobs'
import { FIRST_THOUGHT, FIRST_THOUGHTS, JOURNEYS, USUAL_JOURNEY } from '../../texts/newcomers/arrival'
import { perform } from '../moving/moves'
import { broughtAlong } from './belongings-in-words'

const OFF_THE_BUS = say(
  '{name} steps off the bus on Willow Street. It smells of bread here.',
  '{name}在柳树街下了车，空气里有面包香。',
)
const PEN_FRIEND = say(
  '{friend} has been writing to {name} for years, and lives round the corner now.',
  '{friend}和{name}通信多年，如今成了邻居。',
)
const TODAY = say('Work begins tomorrow. Today is for looking round.', '明天才上班，今天先到处看看。')
const WITH_A_CAT = say('Off the bus, with two bags and a cat called {cat}', '拎着两个包下了车，还带着一只叫{cat}的猫')

/**
 * Needs a resident that has its belongings already: the lines and the recap read its bag, texts,
 * debts, job and cats. The card must be opened first, as the thought and the lines are both
 * written to it.
 */
export function tellArrival(stage: Stage, me: Resident) {
  const { world } = stage
  const title = fill(say('Arriving in {city}', '来到{city}'), { city: world.name })
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  // A missing tag turns into the text 'undefined', which matches no temperament, so the general
  // thought is used. The journey below falls back in the same way.
  const thought = FIRST_THOUGHTS[String(me.tags.temperament)] ?? FIRST_THOUGHT
  write(stage, me, card, { decision: { reason: thought[world.locale], mood: say('excited', '激动')[world.locale] } })
  const journey = JOURNEYS[String(me.tags.background)] ?? JOURNEYS[USUAL_JOURNEY]!
  const friend = me.details.pending_relationship_requests?.[0]?.from_role_name
  const name = callName(me.name, world.locale)
  // The order is that of the story: the bus, the journey, five sentences from `broughtAlong`,
  // perhaps the pen friend, and today's plan. That makes eight lines, or nine with a friend.
  const lines = [
    fill(OFF_THE_BUS, { name: me.name }),
    fill(journey.told, { name, evening: showEvening(me) }),
    ...broughtAlong(world, me),
    ...(friend ? [fill(PEN_FRIEND, { name, friend })] : []),
    TODAY,
  ]
  // Only the last line gets the guide key, at index 7 of eight lines or 8 of nine. TODAY must
  // therefore stay last, since it is the line about work.
  const items = lines.map((content, index) => ({
    record_type: 'event_output',
    content,
    ...(index === lines.length - 1 && { guide_key: 'employment' }),
  }))
  writePhase(stage, me, card, { kind: 'event', name: title }, items)
  rememberArrival(stage, me)
  me.tour = 0
}

const PATIENCE = 20 // real seconds

/** Waits up to 20 seconds for the newcomer's player to open the game, so that they see its first steps. */
export function* awaitPlayer(stage: Stage, me: Resident): Life {
  // Each round yields PACE game seconds, which is one real second, so `waited` counts real
  // seconds. The wait ends early once the player is met, and doesn't happen at all if that is so
  // from the start.
  for (let waited = 0; waited < PATIENCE && !isMet(me); waited++) yield PACE
  // The look to the left and right follows even if the player never came.
  yield* perform(stage, me, [{ action: 'idle', direction: 'left' }, 0.5], [{ action: 'idle', direction: 'right' }, 0.5])
}

/** Stores the events of a newcomer's first recap, which is the first thing that its player reads. */
function rememberArrival(stage: Stage, me: Resident) {
  // Cat and job are optional, and each is remembered only if there is one. The flat is always
  // remembered, so the recap gets one to three events.
  const [cat, job] = [me.details.cats?.[0]?.name, me.job && jobTitle(me.job.posting)]
  if (cat) remember(stage, me, { group: 'routine', text: fill(WITH_A_CAT, { cat }) })
  remember(stage, me, { group: 'housing', text: say('Moved into a flat in Willow Court', '搬进了柳苑的一间公寓') })
  if (job)
    remember(stage, me, {
      group: 'work',
      text: fill(say('A job begins tomorrow: {job}', '明天开始上班：{job}'), { job }),
    })
}
