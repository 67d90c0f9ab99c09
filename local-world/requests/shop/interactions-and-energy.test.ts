/*
 * Checks boosts, outfit suggestions, urgent messages and the fishing contest in one city. Each
 * test creates its own guest and resident, but the world and its clock are shared and only move
 * forward. `stepUntil` advances the clock until the state that a test needs has come about.
 */
import type { InteractionQuota } from '@/app/api/player'
import type { EnergyEntry } from '@/app/api/shop'
import type { CityBulletins } from '@/game/core/stores/bulletin-store'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { startCity } from '../../city'
import { MINUTE } from '../../ground/game-time'
import { isBoostable } from '../../state/account/boost'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
const world = controls.memory.worlds.willow_quay!
afterAll(close)
afterEach(() => void vi.useRealTimers())
vi.setConfig({ testTimeout: 60_000 })

/**
 * Checks before the first step, so a condition that already holds costs no time. The limit turns a
 * condition that never comes true into an error that quotes it, instead of an endless loop.
 */
function stepUntil(isSo: () => unknown) {
  for (let seconds = 0; !isSo(); seconds += 1) {
    if (seconds > 6000) throw new Error(`Not true after 6000 seconds: ${isSo}`)
    controls.step(1000)
  }
}

async function enter() {
  const { ask } = await visitAsGuest(origin)
  const role = (await ask<{ role_id: string }>('POST', '/role/create', newResident(world.id))).body.role_id
  const get = async <Body>(path: string) => (await ask<Body>('GET', `${path}?role_id=${role}`)).body
  return {
    ask,
    role,
    get,
    me: world.residents[role]!,
    post: (path: string, body: object) => ask('POST', path, { role_id: role, ...body }),
    usesLeft: async () => (await get<InteractionQuota>('/game/player/interaction-quota')).uses_left_today,
    core: () => controls.snapshotFor(role).viewer.core,
  }
}

test('each point of energy shortens an activity by a minute, and a repeated request is charged only once', async () => {
  const { me, get, post, role } = await enter()
  // More than five minutes must be left so that a boost of two doesn't end the activity, and fewer
  // than twenty so that the wait stays short.
  stepUntil(
    () => isBoostable(me) && me.doing!.until - world.time > 5 * MINUTE && me.doing!.until - world.time < 20 * MINUTE,
  )
  const doing = me.doing!
  const { id, until } = doing
  const boost = (request_id: string, energy: number, activity_id = id) =>
    post('/shop/boost', { request_id, activity_id, energy })

  // The account starts with 30, so 31 is too much. Both refusals use the id `a`, and the valid
  // request after them still works: a failed request doesn't use up its id.
  expect((await boost('a', 31)).status).toBe(409)
  expect((await boost('a', 2, 'activity_0')).status).toBe(409)
  // The first request takes 2 of 30. The second has the same id, so it leaves 28 and doesn't
  // shorten the activity again.
  for (const _ of ['sent', 'sent again']) expect((await boost('a', 2)).body).toEqual({ energy: 28 })
  expect(doing.until).toBe(until - 2 * MINUTE)
  const { active_activity } = controls.snapshotFor(role).role_public_statuses[role]!
  expect(active_activity).toMatchObject({ boostable: true, duration_seconds: Math.round(doing.until - doing.since) })

  doing.until = world.time + 7 * MINUTE + 1 // counts as seven minutes
  // Offers 28, but only the seven minutes that are left are charged: 28 - 7 = 21.
  expect((await boost('b', 28)).body).toEqual({ energy: 21 })
  // One second is left, which is less than the minute that a point would buy.
  expect((await boost('c', 1)).status).toBe(409)
  controls.step(30_000)
  expect(me.doing?.id).not.toBe(id)
  expect((await boost('b', 28)).body, 'also when the activity is over').toEqual({ energy: 21 })
  const { entries } = await get<{ entries: EnergyEntry[] }>('/shop/entries')
  // Newest first, with one entry for each boost that was charged; repeated and refused requests
  // leave none.
  expect(entries.map(({ kind }) => kind)).toEqual(['boost', 'boost', 'admin_grant'])
})

test('a suggested garment is put on only if it is clean; the previous one goes into the bag', async () => {
  const { me, ask, role, post, usesLeft, core } = await enter()
  const [clean, grubby] = [100, 35].map((percent) => me.bag.find(({ cleanliness }) => cleanliness === percent)!)
  const suggest = (clothing_id: unknown) => post('/game/player/outfit-suggestion', { clothing_id, note: '' })
  const { wearing } = me
  const answer = () => {
    // The id of the open suggestion becomes null once the resident has decided; the outcome is
    // then the last of the recent ones.
    stepUntil(() => core().player_interactions?.outfit_action_id === null)
    return core().player_interactions?.recent.at(-1)
  }

  expect((await suggest(wearing.id)).status).toBe(409)
  const { action_id } = (await suggest(grubby!.id)).body
  // Refused although the garment is clean, because the first suggestion is still waiting for its
  // answer.
  expect((await suggest(clean!.id)).status).toBe(409)
  expect(answer()).toEqual({ action_id, outcome: 'declined' })

  await suggest(clean!.id)
  const held = `/game/package?role_id=${role}&known_digest=${core().package_digest}`
  // The bag hasn't changed yet, so the digest still fits. The same address returns the whole bag
  // once the garment has been put on.
  expect((await ask('GET', held)).status).toBe(304)
  expect(answer()?.outcome).toBe('accepted')
  expect(controls.snapshotFor(role).role_presences[role]?.appearance).toMatchObject({ outfit_style: 11 })
  const items = expect.arrayContaining([expect.objectContaining({ id: wearing.id })])
  expect((await ask('GET', held)).body).toEqual({ digest: core().package_digest, package: { items } })
  expect(me.bag.map(({ id }) => id)).not.toContain(clean!.id)
  // The two suggestions that were taken up cost 2 each, 20 - 4 = 16; the two refused ones cost
  // nothing.
  expect(await usesLeft()).toBe(16)
})

test('urgent messages use up a quota that resets at 16:00 UTC, and are free to a sleeping resident', async () => {
  // Only `Date` is faked. Timers stay real, since the requests to the city still need them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2031-05-05T15:59:00Z') })
  const { me, post, usesLeft, core } = await enter()
  const urge = () => post('/game/player/urgent-message', { content: 'Now!' })
  for (let count = 0; count < 6; count += 1) await urge()
  // Six messages at 3 each leave 20 - 18 = 2, too little for a seventh.
  expect([(await urge()).status, await usesLeft()]).toEqual([409, 2])
  expect(me.thread.filter(({ urgent }) => urgent)).toHaveLength(6)
  vi.setSystemTime(new Date('2031-05-05T16:00:00Z'))
  stepUntil(() => me.vitals.strain === 'sleep')
  const { action_id } = (await urge()).body
  expect(core().player_contact?.recent_urgent.at(-1)).toEqual({ action_id, outcome: 'downgraded' })
  // The quota is full again after 16:00, and the message to the sleeping resident took nothing
  // from it.
  expect(await usesLeft()).toBe(20)
})

test('the fishing contest is announced when it begins, and its prizes are paid when it ends', async () => {
  const { me, get } = await enter()
  const board = () => get<CityBulletins>(`/world/${world.id}/bulletins`)
  const isOn = async () =>
    (await board()).campaigns.find(({ campaign_id }) => campaign_id === 'fishing_contest')?.active
  // Goes on a day at a time until the seventh day of a week, a minute before the contest begins.
  // `do` makes sure that the clock is at 07:59 even if the day already fits.
  do controls.until('07:59')
  while (Math.floor(world.time / 86_400) % 7 !== 6)
  expect(await isOn()).toBe(false)
  controls.until('08:01')
  expect(await isOn()).toBe(true)
  expect(JSON.stringify(me.story.entries.slice(-8))).toContain('It has begun!')

  const tuna = { id: 0, at: world.time, who: me.id, item: 'tpl:ingredient.bluefin_tuna', quantity: 0 }
  // Writes two catches straight into the ledger, so that this resident leads without having to
  // fish.
  world.ledger.things.push({ ...tuna, why: 'caught' }, { ...tuna, why: 'caught' })
  controls.until('15:00')
  expect((await board()).fishing_contest).toMatchObject({
    concluded: true,
    leaderboard: { 0: { role_name: me.name, prize: 80 } },
  })
  // The list must match in length too, so the prize is paid exactly once.
  expect(world.ledger.money.filter(({ who, kind }) => who === me.id && kind === 'fishing_prize')).toMatchObject([
    { amount: 80 },
  ])
})
