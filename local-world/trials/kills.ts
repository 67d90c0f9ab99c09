/** Kills the process of a busy city again and again, at random moments. Checks after each restart what was lost. */
import { setTimeout as wait } from 'node:timers/promises'
import type { PlayerConversation } from '@/app/api/player'
import type { RecentLogsPage } from '@/game/core/story/log-records'
import { newResident, visitAsGuest, visitor, type Visitor } from '../visitor'
import { startCityProcess } from './city-process'

/** What the city has confirmed with an answer, and so must never lose. */
interface Confirmed {
  author: Visitor
  role: string
  guests: Visitor[]
  /**
   * Holds what was answered with status 200, apart from the greeting that `enter` puts first.
   */
  messages: string[]
  story: string[] // the entries before the first message; the city has saved them together with that message
}

/**
 * Returns a description of each lost record, so an empty list means that nothing was lost. The
 * loop has one round more than there are kills under load: for 50 kills it starts 51 processes,
 * and the last one just checks what round 49 left behind.
 */
export async function lossesAfterKills(file: string, kills: number): Promise<string[]> {
  const losses: string[] = []
  let confirmed: Confirmed | undefined
  for (let round = 0; round <= kills; round += 1) {
    const { origin, kill } = await startCityProcess(file)
    let players: Promise<unknown> | undefined
    try {
      // Has to come before `enter`, which replaces the record with one for the new round.
      if (confirmed) losses.push(...(await missing(origin, confirmed)))
      if (round === kills) break
      confirmed = await enter(origin, confirmed)
      // The kill makes requests fail, which is expected here; `allSettled` keeps those failures
      // from ending the trial.
      players = Promise.allSettled([write(confirmed, round), crowd(origin, confirmed), crowd(origin, confirmed)])
      await wait(Math.random() * 400)
    } finally {
      // The kill must come before the wait for the players: `crowd` loops until a request fails,
      // so the other order would hang. Waiting afterwards lets the last answers get into the lists
      // before they are checked.
      await kill()
      await players
    }
  }
  return losses
}

/**
 * The same account at the address of a restarted city.
 */
const at = (origin: string, { token, user }: Visitor) => visitor(origin, token, user)

/**
 * Later rounds keep the first round's author and resident, but start with empty lists. The story
 * is read before the message is sent, as that message is what confirms it.
 */
async function enter(origin: string, before?: Confirmed): Promise<Confirmed> {
  const author = before ? at(origin, before.author) : await visitAsGuest(origin)
  const create = async () => String((await author.ask('POST', '/role/create', newResident('willow_quay'))).body.role_id)
  const role = before?.role ?? (await create())
  const story = await storyOf(author, role)
  await author.ask('POST', '/game/player/message', { role_id: role, content: 'Here I am.' })
  return { author, role, guests: [], messages: ['Here I am.'], story }
}

/**
 * At most 150 messages and the greeting make 151 in a round, which fits into the 200 that
 * `missing` asks for. Round and count make each text unique.
 */
async function write({ author, role, messages }: Confirmed, round: number) {
  for (let count = 0; count < 150; count += 1) {
    const content = `Message ${count} of round ${round}`
    const { status } = await author.ask('POST', '/game/player/message', { role_id: role, content })
    if (status === 200) messages.push(content)
  }
}

async function crowd(origin: string, { guests }: Confirmed) {
  for (;;) guests.push(await visitAsGuest(origin))
}

async function storyOf({ ask }: Visitor, role: string): Promise<string[]> {
  const window = 'from_game_time=0001-01-01T00:00:00&before_game_time=0100-01-01T00:00:00'
  const { body } = await ask<RecentLogsPage>('GET', `/game/logs/recent?role_id=${role}&limit=500&${window}`)
  return (body.entries ?? []).map((entry) => JSON.stringify(entry))
}

/**
 * Story entries are compared by position, so a changed order counts as a loss, too. A guest is
 * lost if the old token no longer gets status 200.
 */
async function missing(origin: string, { role, guests, messages, story, ...confirmed }: Confirmed): Promise<string[]> {
  const author = at(origin, confirmed.author)
  const known = await Promise.all(guests.map((guest) => at(origin, guest).ask('GET', '/auth/me')))
  const { body } = await author.ask<PlayerConversation>('GET', `/game/player/conversation?role_id=${role}&limit=200`)
  const thread = body.messages?.map(({ content }) => content) ?? []
  const told = await storyOf(author, role)
  return [
    ...guests.filter((_, index) => known[index]!.status !== 200).map(({ user }) => `account ${user}`),
    ...messages.filter((content) => !thread.includes(content)),
    ...story.filter((entry, index) => told[index] !== entry),
  ]
}
