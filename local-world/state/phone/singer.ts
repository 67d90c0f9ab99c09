/** A resident as a singer: its songs, fans and shows. How often it has sung is read from the tips in the ledger. */
import type { MusicHistoryEntry, MusicPerson, SingerConcert, SingerSong, SongDetail } from '@/app/api/music'
import { belongingsOf } from '../../catalogue/belongings'
import { placeName } from '../../catalogue/places/city-plan'
import { BAR } from '../../catalogue/places/places'
import { EARLY_SHOWS, IMAGERY } from '../../catalogue/things/song-notes'
import { SONGS } from '../../catalogue/things/songs'
import { numberOf } from '../../ground/chance'
import { clock, DAY, dayOf, gameTime, HOUR, secondOf } from '../../ground/game-time'
import { fill, say, type Locale, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { linesOf } from '../money/ledger-lines'
import { inItsTurn } from '../people/newcomers'

const FIRST_FANS = 7
const SHOW = { from: clock('20:00'), lasts: HOUR, fee: 30 }
const EVENINGS = [
  { weekday: 4, name: say('Friday', '周五') },
  { weekday: 2, name: say('Wednesday', '周三') },
  { weekday: 1, name: say('Tuesday', '周二') },
  { weekday: 3, name: say('Thursday', '周四') },
]
const UNLISTED = 'kettle'

export const songsOf = ({ songs }: Resident, locale: Locale): SingerSong[] =>
  songs
    .toReversed()
    .map((song_id) => ({ song_id, title: SONGS[song_id]!.title[locale], rarity: SONGS[song_id]!.rarity }))

export const SETLIST_LIMIT = 6

export const isOnSetlist = ({ song_id }: SingerSong) => song_id !== UNLISTED

export function songDetail(id: string, locale: Locale): SongDetail {
  const { theme, lyrics } = SONGS[id]!
  const lines = lyrics[locale].split('\n')
  return {
    lyrics: lyrics[locale],
    materials: [
      { stage: 'theme', text: theme[locale] },
      { stage: 'imagery', text: (IMAGERY[id] ?? theme)[locale] },
      { stage: 'hook', text: lines.slice(-2).join('\n') },
    ],
  }
}

const tipsOf = (world: World, me: Resident) => linesOf(world, me).filter(({ kind }) => kind === 'busking_tips')

const shuffledLocals = ({ residents }: World, me: Resident) =>
  Object.values(residents)
    .filter((other) => other.persona !== 'newcomer' && other !== me)
    .toSorted((a, b) => numberOf(me.id + a.id) - numberOf(me.id + b.id))

const asPerson = ({ id, name }: Resident): MusicPerson => ({ role_id: id, name })

/** The locals who are fans: one more after each show. */
export const fansOf = (world: World, me: Resident): MusicPerson[] =>
  shuffledLocals(world, me)
    .slice(0, FIRST_FANS + tipsOf(world, me).length)
    .map(asPerson)

export const followedBy = (world: World, me: Resident): MusicPerson[] =>
  shuffledLocals(world, me)
    .filter(({ persona }) => belongingsOf(persona).skills?.singing)
    .map(asPerson)

export const showEvening = (me: Resident): Pair => inItsTurn(me, EVENINGS).name

export const singsTonight = (me: Resident, time: number): boolean =>
  me.songs.length > 0 && Math.floor(time / DAY) % 7 === inItsTurn(me, EVENINGS).weekday

/** There is one show a week, always on the same evening, but none on the day of arrival. */
export function nextShow(world: World, me: Resident, locale: Locale): SingerConcert {
  const { time } = world
  const first = inItsTurn(me, EVENINGS).weekday * DAY + SHOW.from
  // A resident may sing up to an hour before the official start. So this evening's show can be over before its official
  // time, and must not be listed as the next one.
  const lastSung = tipsOf(world, me).at(-1)?.at ?? 0
  const earliest = Math.max(time - SHOW.lasts, lastSung + SHOW.lasts, dayOf(me.arrivedAt) * DAY)
  const begins = first + Math.max(0, Math.ceil((earliest - first) / (7 * DAY))) * 7 * DAY
  return {
    concert_id: `show_${dayOf(begins)}`,
    venue_name: placeName(BAR)[locale],
    starts_at: gameTime(begins).current_datetime,
    closes_at: gameTime(begins + SHOW.lasts).current_datetime,
    fee: SHOW.fee,
    status: me.doing?.pastime === 'sing' && time > begins - SHOW.lasts ? 'performing' : 'reserved',
  }
}

export const showTime = (world: World, me: Resident): Pair =>
  dayOf(secondOf(nextShow(world, me, 'en').starts_at)) === dayOf(world.time)
    ? say('Tonight at eight', '今晚八点')
    : fill(say('On {evening} at eight', '{evening}晚上八点'), { evening: showEvening(me) })

const SANG = say('Day {day} · {place}', '第{day}天 · {place}')
const TIPPED = say('The hat came back with {tips} in it.', '帽子转了一圈，收到 {tips} 打赏。')

export function musicHistory(world: World, me: Resident, locale: Locale): MusicHistoryEntry[] {
  const here = tipsOf(world, me).map(({ id, at, party, amount }) => ({
    event_id: `tips_${id}`,
    title: fill(SANG, { day: String(dayOf(at)), place: placeName(party) })[locale],
    description: fill(TIPPED, { tips: String(amount) })[locale],
  }))
  const before = EARLY_SHOWS.map(([title, description], index) => ({
    event_id: `early_${index}`,
    title: title[locale],
    description: description[locale],
  }))
  return [...here.toReversed(), ...before]
}
