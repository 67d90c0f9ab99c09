/** What a resident writes to its player without being asked: its first words, and at most one postcard a day. */
import { isHome, placeName } from '../../catalogue/places/city-plan'
import { DAY, MINUTE } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { isOutOfReach } from '../../state/body/troubles'
import { hasView } from '../../state/phone/photos'
import { post, reply } from '../../state/player/messages'
import { tellPhone } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { FIRST_WORDS } from '../../texts/answers/to-gestures-and-notes'
import { POSTCARDS } from '../../texts/phone/neighbours-texts'
import { confide } from '../moving/bubbles'

const UNPACKING = 4 * MINUTE

export const canWrite = (me: Resident): boolean => pastimeOf(me)?.body !== 'sleep' && !isOutOfReach(me)

export function writeUnasked(stage: Stage, me: Resident) {
  const { world } = stage
  const { doing, marks, place } = me
  if (!canWrite(me) || world.time < me.arrivedAt + UNPACKING) return
  if (!me.thread.length) return doing && place === me.home ? introduce(stage, me) : undefined
  const isOut = doing && world.time >= doing.since + UNPACKING && !me.aside && !isHome(place)
  if (!isOut || world.time < (marks['sent postcard'] ?? -DAY) + DAY || !hasView(place)) return
  marks['sent postcard'] = world.time
  const postcard = { ...nextFor(me, 'postcards', POSTCARDS), label: placeName(place) }
  post(stage, me, '', false).picture = { place, postcard }
  tellPhone(stage, me)
}

/**
 * The first words also appear in a bubble: a new player watches the scene, and may not know the chat yet. This must not
 * happen while the resident comes in, because bubbles are lost in the change of scene.
 */
function introduce(stage: Stage, me: Resident) {
  reply(stage, me, FIRST_WORDS)
  confide(stage, me, 'sms', FIRST_WORDS[stage.world.locale])
}
