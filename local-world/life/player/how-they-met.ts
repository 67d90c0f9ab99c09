import { callName, fill, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { contactsOf, penFriendOf } from '../../state/people/friends'
import { MEETINGS } from '../../texts/answers/about-its-life'

/** What the first resident was doing when the two met. Undefined if the stored story doesn't show it. */
function eventOf({ highlights, story }: Resident, { name }: Resident): Pair | undefined {
  const met = highlights.find(({ series, text }) => series === 'meetings' && text.en.endsWith(name))
  const before = story.entries.filter(({ record_entry_id }) => met && record_entry_id <= met.entry)
  const titles = before.flatMap((entry) =>
    entry.kind === 'event' && entry.phase?.kind === 'activity' ? entry.phase.name : [],
  )
  const last = titles.at(-1)
  return typeof last === 'string' ? undefined : last
}

function wayOf(world: World, me: Resident, other: Resident, event?: Pair): keyof typeof MEETINGS {
  const penFriend = penFriendOf(world, me)
  if (other === penFriend) return 'letters'
  if (other === contactsOf(world, me).find(({ other }) => other !== penFriend)?.other) return 'welcome'
  if (event) return 'event'
  return me.job && me.job.place === other.job?.place ? 'work' : 'home'
}

export function meetingOf(world: World, me: Resident, other: Resident): Pair {
  const event = eventOf(me, other)
  const words = { friend: callName(other.name, world.locale), event: event ?? '' }
  return fill(MEETINGS[wayOf(world, me, other, event)], words)
}
