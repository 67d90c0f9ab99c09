import type { Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { tallyMeeting } from '../console/census'
import { newNumberIn } from '../money/ledger'
import type { Picture } from '../player/reach-records'
import type { Text } from '../records'

const TEXTS_KEPT = 120

function keep(world: World, me: Resident, text: Omit<Text, 'id' | 'at'>) {
  me.texts = [...me.texts, { id: newNumberIn(world), at: Math.floor(world.time), ...text }].slice(-TEXTS_KEPT)
  tallyMeeting(world, 'sms', text.from, text.to)
}

export const receiveText = (world: World, me: Resident, from: string, content: Pair, picture?: Picture) =>
  keep(world, me, { from, to: me.id, content, readAt: null, ...(picture && { picture }) })

export const sendText = (world: World, me: Resident, to: string, content: Pair) =>
  keep(world, me, { from: me.id, to, content, readAt: Math.floor(world.time) })

export function readTexts(world: World, me: Resident): Text[] {
  const unread = me.texts.filter(({ to, readAt }) => to === me.id && readAt === null)
  for (const text of unread) text.readAt = Math.floor(world.time)
  return unread
}
