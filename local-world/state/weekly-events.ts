import type { Campaign, FishingContest } from '@/game/core/stores/bulletin-store'
import { itemOf } from '../catalogue/things/items'
import { CAMPAIGNS, FISHING_CONTEST, FISHING_PRIZES, type WeeklyEvent } from '../catalogue/weekly-events'
import { DAY, gameTime } from '../ground/game-time'
import type { Stage } from '../ground/stage'
import { fill, say } from '../ground/words'
import type { World } from '../memory'
import { earn } from './money/purse'
import { rememberAnglersPrize } from './story/highlights'
import { write } from './story/story'

export const isOn = ({ weekdays, from, to }: WeeklyEvent, time: number): boolean =>
  weekdays.includes(Math.floor(time / DAY) % 7) && time % DAY >= from && time % DAY < to

/** Midnight of the day on which the event last began. That can be before the world's first day. */
function latestDay({ weekdays, from }: WeeklyEvent, time: number): number {
  let day = Math.floor((time - from) / DAY)
  while (!weekdays.includes((day + 7) % 7)) day -= 1
  return day * DAY
}

export const campaigns = ({ keptUntil }: World): Campaign[] =>
  CAMPAIGNS.map((event) => {
    const [from, to] = [event.from, event.to].map((time) => gameTime(time).modern_time)
    const active = isOn(event, keptUntil)
    return {
      campaign_id: event.id,
      title: event.title,
      weekday_text: event.weekdayText,
      window_text: `${from}–${to}`,
      timing_text: active ? say(`until ${to}`, `${to} 结束`) : say(`from ${from}`, `${from} 开始`),
      effect_text: event.effect,
      active,
    }
  })

/** Everybody who caught something during the latest fishing contest, sorted by the total value of what they caught. */
export function anglers({ ledger, residents, keptUntil }: World) {
  const midnight = latestDay(FISHING_CONTEST, keptUntil)
  const caught = ledger.things.filter(
    ({ why, at }) => why === 'caught' && at >= midnight + FISHING_CONTEST.from && at < midnight + FISHING_CONTEST.to,
  )
  return Object.values(residents)
    .map((angler) => {
      const basket = caught.filter(({ who }) => who === angler.id)
      return {
        angler,
        catches: basket.length,
        score: basket.reduce((sum, { item }) => sum + itemOf(item).price / 10, 0),
      }
    })
    .filter(({ catches }) => catches > 0)
    .toSorted((a, b) => b.score - a.score)
    .map((entry, place) => Object.assign(entry, { prize: FISHING_PRIZES[place] ?? 0 }))
}

export function fishingContest(world: World): FishingContest {
  const leaderboard = anglers(world).map(({ angler, ...result }) => ({ role_name: angler.name, ...result }))
  return { concluded: !isOn(FISHING_CONTEST, world.keptUntil), leaderboard, participant_count: leaderboard.length }
}

/**
 * Tells everybody that an event begins or ends, which makes the client reload the bulletins. At the end of the fishing
 * contest, also awards the prizes.
 */
export function announce(stage: Stage, event: WeeklyEvent, now: number) {
  const { world } = stage
  const { title, effect } = event
  const begins = isOn(event, now)
  const text = begins
    ? say('It has begun! {effect}', '开始了！{effect}')
    : say('That was it, until next time.', '本场结束，下次再见。')
  const content = fill(text, { effect })
  for (const me of Object.values(world.residents)) {
    write(stage, me, null, { notice: { record_type: 'system_notice', category: 'announcement', title, content } })
  }
  if (begins || event !== FISHING_CONTEST) return
  const notice = say(
    'A prize in the fishing contest! Most of the city caught nothing.',
    '钓鱼大赛得奖了！城里大多数人什么也没钓着。',
  )
  for (const { angler, prize } of anglers(world)) {
    if (!prize) continue
    earn(stage, angler, prize, { kind: 'fishing_prize', party: 'city_events', notice })
    rememberAnglersPrize(stage, angler, prize)
  }
}
