/** The texts that neighbours send. */
import type { Resident, World } from '../memory'
import type { Pair } from '../words'
import { newNumberIn } from './ledger'
import type { Text } from './records'

const TEXTS_KEPT = 40

export function receiveText(world: World, me: Resident, from: string, content: Pair) {
  const text = { id: newNumberIn(world), at: Math.floor(world.time), from, to: me.id, content, readAt: null }
  // The newest text goes in before the cut, so a 41st pushes out the first, read or not.
  me.texts = [...me.texts, text].slice(-TEXTS_KEPT)
}

/** Gives those that were unread. */
export function readTexts(world: World, me: Resident): Text[] {
  // These are the objects in `me.texts` themselves, so stamping them marks the stored texts too,
  // and a second call returns nothing.
  const unread = me.texts.filter(({ to, readAt }) => to === me.id && readAt === null)
  for (const text of unread) text.readAt = Math.floor(world.time)
  return unread
}
