/** A resident's inner life: its origin, tastes, worries and goals, and how it feels about other people. */
import type { InnerLife, PrivateProfile, RoleMemory } from '@/app/api/dossier'
import type { PlayerStance } from '@/app/api/player'
import { TastePreference } from '@/app/labels/data/residents'
import type { BackgroundCard } from '@/game/core/world/records'
import type { RoleDetails } from '@/game/core/world/role-details'
import { CREATED } from '../../catalogue/things/dishes'
import { nameOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import { callName, fill, say, type Locale, type Pair } from '../../ground/words'
import type { Account, Resident, World } from '../../memory'
import {
  A_QUESTION,
  ASKED_NICELY,
  ASKED_PLAINLY,
  GOALS,
  LIFE_SO_FAR,
  ORIGINS,
  OWN_DOOR,
  REGARDS,
  REQUEST,
  SELF_IMAGES,
  WORRIES,
} from '../../texts/people/inner-life'
import { cardUntil } from '../account/month-cards'
import { saidByPlayer } from '../player/said-by-player'
import { acquaintancesOf } from './friends'

const PEOPLE_TOLD = 4
const HUNGRY = 30

const chosen = ({ tags }: Resident, dimension: string): string[] => [tags[dimension] ?? []].flat()

export function backgroundCard(world: World, me: Resident): BackgroundCard | null {
  const [temperament, social, conduct, voice, spending, background = ''] = [
    'temperament',
    'social',
    'conduct',
    'voice',
    'spending',
    'background',
  ].map((dimension) => chosen(me, dimension)[0])
  const origin = ORIGINS[background]
  if (!origin) return null // only players' residents have an origin
  const since = LIFE_SO_FAR.map((line) => fill(line, { city: world.name, day: String(dayOf(me.arrivedAt)) }))
  return {
    temperament,
    social,
    conduct,
    voice,
    spending,
    hobbies: chosen(me, 'hobbies'),
    chronicle: [origin, ...since],
  }
}

export function tasteOf(me: Resident): Pick<RoleDetails, 'taste_preference' | 'favorite_dishes'> {
  const tastes = Object.keys(TastePreference)
  return {
    taste_preference: tastes[numberOf(me.id) % tastes.length],
    favorite_dishes: me.dishes.slice(0, 2).map((dish) => ({ name: nameOf(CREATED + dish) })),
  }
}

export function stanceOf({ thread }: Resident, locale: Locale): PlayerStance {
  const letters = thread.filter(({ fromPlayer, read }) => fromPlayer && read).length
  const feeling = letters > 5 ? say('fond of you', '很喜欢你') : say('curious about you', '对你好奇')
  const stance = letters
    ? say('Somebody far away who writes at just the right time.', '一个在远方、总在恰当时候写信来的人。')
    : say(
        'Somebody far away is thinking of me. I wonder if they will write.',
        '远方有个人惦记着我。不知道会不会写信来。',
      )
  return { feelings: [feeling[locale]], stance: stance[locale] }
}

function concernsOf(world: World, { id, finance, vitals, details }: Resident, locale: Locale): InnerLife['concerns'] {
  const concerns: InnerLife['concerns'] = []
  const add = ([item, action]: [Pair, Pair], urgency: (typeof concerns)[number]['urgency'], words = {}) =>
    concerns.push({ item: fill(item, words)[locale], action: fill(action, words)[locale], urgency })
  const dueOn = (day: number) => (day - dayOf(world.time) <= 1 ? 'urgent' : 'attentive')

  if (vitals.satiety < HUNGRY) add(WORRIES.hunger, 'urgent')
  for (const { debtor_id, creditor_name: name, due_day } of finance.personal_debts)
    if (debtor_id === id) add(WORRIES.owing, dueOn(due_day), { name, day: String(due_day) })
  for (const { due_day } of finance.loans) add(WORRIES.loan, dueOn(due_day), { day: String(due_day) })
  for (const { name } of details.cats ?? []) add(WORRIES.cat, 'relaxed', { name })
  return concerns
}

export const memoriesOf = ({ diary = [] }: Resident, locale: Locale): RoleMemory[] =>
  diary.map(({ id, day, kind, content }) => ({ id, day_number: day, kind, content: content[locale] }))

export const innerLife = (world: World, me: Resident, locale: Locale): InnerLife => ({
  player_stance: stanceOf(me, world.locale),
  self_cognition: [...chosen(me, 'temperament'), ...chosen(me, 'social')].flatMap(
    (tag) => SELF_IMAGES[tag]?.[locale] ?? [],
  ),
  concerns: concernsOf(world, me, locale),
  relationships: acquaintancesOf(world, me)
    .slice(0, PEOPLE_TOLD)
    .map(({ other: { name }, tier }, index) => {
      const { feeling, stances } = REGARDS[tier === 'friend' ? 'friend' : 'acquainted']
      const short = callName(name, world.locale)
      const address = tier === 'friend' && short !== name ? short : ''
      return { name, address, feelings: [feeling[locale]], stance: stances[index % stances.length]![locale] }
    }),
  long_term: [...chosen(me, 'hobbies').flatMap((hobby) => GOALS[hobby] ?? []), OWN_DOOR].map((goal) => goal[locale]),
})

const REQUESTS_TOLD = 3

const isRequest = (sentence: string) =>
  ASKED_NICELY.test(sentence) || (!A_QUESTION.test(sentence) && ASKED_PLAINLY.test(sentence))

/** Returns the part of a resident's profile that other players may not read. */
export function privateProfile(world: World, me: Resident, account: Account): PrivateProfile {
  const until = cardUntil(account, me.id)
  const asked = [...new Set(saidByPlayer(me).filter(isRequest))].slice(-REQUESTS_TOLD)
  const requests = asked.map((words) => fill(REQUEST, { words })[account.locale]).join('\n')
  const mayRead = until !== null && Date.parse(until) > Date.now()
  return {
    profile: innerLife(world, me, account.locale),
    player_requests: mayRead ? requests : null,
    player_requests_access_until: until,
  }
}
