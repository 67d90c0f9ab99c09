/** In a story, "you" means its resident. So what its player does must be told without that word. */
import { expect, test } from 'vitest'
import { RESTAURANT } from '../../catalogue/places/places'
import { DAY, dayOf, HOUR, MINUTE } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { orderFood, serveOrders } from '../../state/phone/deliveries'
import { handOverParcels, receiveTransfer, sendParcel } from '../../state/player/gifts'
import { post } from '../../state/player/messages'
import { answerSuggestion } from '../../state/player/outfit-suggestions'
import { shareWage } from '../../state/player/remittances'
import { publicStatus } from '../../state/shown/visible'
import { writeDiary } from '../../state/story/diary'
import { livedInWorld } from '../new-city'
import { beginNow } from '../steering'
import { watchNewcomer } from '../testing/watch'
import { answerPlayer } from './answering'
import { hangUp, holdCall } from './calls'
import { newAction, takeGesture, takeNotes } from './gestures-and-notes'

const world = livedInWorld('w', 'Testburg', 'en')
const { stage, days, me } = watchNewcomer(world)
days.until(world.time + HOUR)
beginNow(stage, days, me, 'tv', { there: true })
while (!me.doing) days.until(world.time + MINUTE)
const sent = () => ({ ...newAction(world), at: world.time - HOUR })

const DEEDS: [string, (stage: Stage, me: Resident) => void][] = [
  ['money', (stage, me) => receiveTransfer(stage, me, 95, '')],
  [
    'a parcel',
    (stage, me) => {
      sendParcel(stage, me, { item: 'tpl:food.coffee', quantity: 1, note: '' })
      me.parcels[0]!.at -= HOUR
      handOverParcels(stage, me)
    },
  ],
  [
    'a treat',
    (stage, me) => {
      const choice = { restaurant_place_id: RESTAURANT, food_template_id: 'tpl:food.dumplings' }
      orderFood(stage, me, choice, 'player').at -= HOUR
      serveOrders(stage, me)
    },
  ],
  ['a share of the wage', (stage, me) => shareWage(stage, me, 200)],
  [
    'a message',
    (stage, me) => {
      post(stage, me, 'Hello', true)
      for (const _ of answerPlayer(stage, me));
    },
  ],
  [
    'a call',
    (stage, me) => {
      const lines = [{ speaker: 'player' as const, content: 'Hello' }]
      me.reach.calls.push({ ...sent(), phase: 'talking', since: world.time, lines, endReason: null })
      holdCall(stage, me).next()
      hangUp(stage, me)
    },
  ],
  [
    'a gesture',
    (stage, me) => {
      me.aside = null
      me.reach.gestures.push({ ...sent(), gesture: 'hug', outcome: null })
      takeGesture(stage, me)
    },
  ],
  [
    'a note',
    (stage, me) => {
      me.reach.notes.push({ ...sent(), content: 'Hello', throughDay: 99, delivered: true, noticed: false })
      takeNotes(stage, me)
    },
  ],
  [
    'an outfit suggestion',
    (stage, me) => {
      const { id, template_id: item } = me.bag.find(({ id }) => id)!
      me.suggestions.push({ ...sent(), garment: id!, item, note: '', outcome: null })
      answerSuggestion(stage, me)
    },
  ],
]

test.each(DEEDS)('in a resident\'s story, entries about %s do not call the player "you"', (_, deed) => {
  const { head } = me.story
  deed(stage, me)
  const entries = me.story.entries.filter(({ record_entry_id }) => record_entry_id > head)
  const cards = entries.map(({ card_id }) => me.story.cards[card_id]?.title)
  expect(entries).not.toEqual([])
  const told = JSON.stringify([entries, cards, publicStatus(me)]).replaceAll(/“.*?”/g, '')
  expect(told).not.toMatch(/\byou(r|rs)?\b|你/i)
})

test("a resident's diary does not mention the resident by name", () => {
  DEEDS.find(([name]) => name === 'a gesture')![1](stage, me)
  writeDiary(world, me, dayOf(world.time) * DAY)
  const notes = me.diary!.filter(({ day }) => day === dayOf(world.time)).map(({ content }) => content.en)
  expect(notes.length).toBeGreaterThan(2)
  expect(notes.join()).not.toMatch(/Sam|\.\. /)
})
