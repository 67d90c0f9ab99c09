/** Writes the diaries of newcomers. Other residents keep none. */
import type { RoleMemory } from '@/app/api/dossier'
import { DAY, dayOf } from '../../ground/game-time'
import { fill, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { DIARY } from '../../texts/people/inner-life'
import { newNumberIn } from '../money/ledger'
import { onDay } from '../money/ledger-lines'

export interface DiaryEntry {
  id: number
  day: number
  kind: RoleMemory['kind']
  content: Pair
}

const ENTRIES_KEPT = 50

function note(world: World, me: Resident, day: number, content: Pair, kind: DiaryEntry['kind'] = 'daily_event') {
  me.diary = [...(me.diary ?? []), { id: newNumberIn(world), day, kind, content }].slice(-ENTRIES_KEPT)
}

export function beginDiary(world: World, me: Resident) {
  for (const content of DIARY.first) note(world, me, dayOf(world.time), content)
}

/** Writes about the day that ends at this midnight, and only about what has really happened. */
export function writeDiary(world: World, me: Resident, midnight: number) {
  if (!me.diary) return
  const day = midnight / DAY
  const ofTheDay = (choices: Pair[]) => choices[day % choices.length]!

  const own = onDay(Object.values(me.story.cards), day).filter(({ viewer_role }) => viewer_role === 'initiator')
  const title = own[Math.floor(own.length * 0.7)]?.title // roughly an event of the afternoon
  if (title) note(world, me, day, fill(ofTheDay(DIARY.days), { title }))

  // Most texts of the group 'mood' name the resident, such as "Mei wrote back to you". They don't fit into its diary.
  const highlights = onDay(me.highlights, day).filter(({ group }) => group !== 'mood')
  const highlight = highlights.findLast(({ group }) => group !== 'routine') ?? highlights.at(-1)
  if (highlight) {
    const thought = highlight.group === 'hardship' ? DIARY.hardship : ofTheDay(DIARY.moments)
    note(world, me, day, fill(thought, { moment: highlight.text }))
  }

  const pay = me.job?.settlements.find(({ day_number }) => day_number === day)?.income
  if (pay) note(world, me, day, fill(ofTheDay(DIARY.work), { amount: String(pay) }))

  const words = onDay(me.thread, day).findLast(({ fromPlayer, content }) => fromPlayer && content)?.content
  if (words) note(world, me, day, fill(DIARY.ofYou, { words }), 'player_bond')
}
