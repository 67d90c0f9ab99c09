/** The trial's faults: what can go wrong between city and page, and what players may do at a bad moment. */
import { currentLocale, setLocale } from '@/app/messages/catalogue'
import type { Chance } from './seeded-chance'
import type { FakePage } from './fake-page'
import { type Mishap, mountFakeCanvas } from './fake-canvas'
import type { Player } from './player'
import type { InProcessCity, RequestTrouble, UpdateTrouble } from './in-process-city'

export interface Trial {
  chance: Chance
  city: InProcessCity
  page: FakePage
  player: Player
  /** Lets time pass in the city and on the page. `who` can exclude one of them, such as `{ city: false }`. */
  live(ms: number, who?: { city?: boolean; page?: boolean }): Promise<void>
}

/** Returns `false` if there was nothing to break; the trial then doesn't count the fault. */
type Fault = (trial: Trial) => unknown

const TICKET = '/game/stream-ticket'

const reenter = ({ player }: Trial) => player.enter()

const REQUESTS: [path: string, provoke: (trial: Trial) => unknown][] = [
  [TICKET, ({ city }) => city.streams.forEach((stream) => stream.end())],
  ['/game/state', ({ city, player }) => city.controls.begin(player.roleId, 'stroll')],
  ['/game/logs', ({ player }) => player.game.refreshLogsNow()],
  ['/game/package', ({ city, player }) => city.controls.write(player.roleId, 'all')],
  ['/game/blocks', reenter],
  ['/config', reenter],
  ['/registry', reenter],
]

/** Most updates are of the kind `clock`, and the next one repairs their loss. So most faults hit other kinds. */
const TARGETS: UpdateTrouble['kinds'][] = [
  ['clock'],
  ['state'],
  ['visual'],
  ['log_delta'],
  ['scene_state', 'furniture'],
  ['state', 'visual', 'log_delta'],
]

export async function until({ live }: Trial, isSo: () => boolean): Promise<void> {
  for (let waited = 0; waited < 120 && !isSo(); waited += 1) await live(1000)
}

const update =
  (fault: UpdateTrouble['fault']): Fault =>
  async (trial) => {
    const { updateTrouble } = trial.city
    updateTrouble.push({ fault, kinds: trial.chance.pick(TARGETS) })
    await until(trial, () => updateTrouble.length === 0)
    return updateTrouble.splice(0).length === 0
  }

/** Makes the page send a request. It goes wrong, and so may the next three to the same path. */
const requests =
  (trouble: (chance: Chance) => Omit<RequestTrouble, 'path'>): Fault =>
  async (trial) => {
    const { city, chance } = trial
    const [path, provoke] = chance.pick(REQUESTS)
    const laid = Array.from({ length: 1 + chance.below(4) }, () => ({ path, ...trouble(chance) }))
    const hasFired = () => laid.some((one) => !city.requestTrouble.includes(one))
    city.requestTrouble.push(...laid)
    void provoke(trial)
    await until(trial, hasFired)
    return hasFired()
  }

const onStreams =
  (hit: (stream: InstanceType<InProcessCity['EventSource']>, trial: Trial) => unknown): Fault =>
  (trial) =>
    [...trial.city.streams].map((stream) => hit(stream, trial)).length > 0

const mishap =
  (kind: Mishap): Fault =>
  async (trial) => {
    const { mishaps } = trial.player.canvas
    mishaps.add(kind)
    await until(trial, () => mishaps.size === 0)
    return !mishaps.delete(kind)
  }

/** Lets up to an hour pass in the city at once. The page gets all updates of that time, then a new snapshot. */
function jumpAhead({ city, player, chance }: Trial): void {
  const { current_datetime: now } = city.controls.snapshotFor(player.roleId).clock.game_time
  const then = Date.parse(`${now}Z`) + (2 + chance.below(58)) * 60_000
  city.controls.until(new Date(then).toISOString().slice(11, 16))
}

async function sleep({ city, chance, live }: Trial): Promise<void> {
  city.setFrozen(true)
  await live(chance.below(120_000), { page: false })
  city.setFrozen(false)
}

export const FAULTS = {
  'cut stream': update('cut'),
  'skipped update': update('skip'),
  'doubled update': update('double'),
  'late update': update('late'),
  'reordered updates': update('swap'),
  'garbled update': update('garble'),

  'silent stream': onStreams((stream) => (stream.isSilent = true)),

  'slow requests': requests((chance) => ({ delay: chance.below(25_000) })),
  'failing requests': requests((chance) => ({ status: chance.pick([408, 429, 500, 502, 503]) })),
  'lost answers': requests(() => ({ lost: true })),
  'unanswered requests': requests(() => ({ unanswered: true })),
  'requests answered after a minute': requests(() => ({ delay: 60_000 })),
  'expired token'({ city, player }) {
    city.controls.expireTokens()
    void player.game.refreshLogsNow()
  },

  async 'unreachable stream'(trial) {
    const { city, player } = trial
    const first = { path: TICKET, lost: true }
    city.requestTrouble.unshift(first, { ...first }, { ...first }, { ...first })
    void player.game.resyncForeground()
    await until(trial, () => !city.requestTrouble.includes(first))
    return !city.requestTrouble.includes(first)
  },

  async 'snapshot during playback'(trial) {
    await until(trial, () => trial.player.game.visualBacklogStats().pending > 0)
    jumpAhead(trial)
  },

  'backlog overflow': onStreams((stream, { player }) => stream.crowd(player.roleId, 300)),

  async 'hidden page'({ page, chance, live }) {
    page.setHidden(true)
    await live(chance.below(60_000))
    page.setHidden(false)
  },

  async 'opened in the background'({ page, player, chance, live }) {
    page.setHidden(true)
    player.enter()
    await live(chance.below(30_000))
    page.setHidden(false)
  },

  async 'frozen page'(trial) {
    document.dispatchEvent(new Event('freeze'))
    await sleep(trial)
    document.dispatchEvent(new Event('resume'))
  },

  'sleeping machine': sleep, // the page gets no `freeze` or `resume` event

  async 'lost network'({ page, city, chance, live }) {
    const { setOnline } = chance.toss() ? page : city // only `page` also sends the `offline` event
    setOnline(false)
    await live(chance.below(40_000))
    setOnline(true)
  },

  async 'restart of the city'({ city, chance, live }) {
    await city.close()
    await live(chance.below(20_000), { city: false })
    await city.reopen()
  },

  'role switch'({ player, chance }) {
    player.roleId = chance.pick(player.roleIds)
    player.enter()
  },

  'language switch': () => setLocale(currentLocale() === 'en' ? 'zh' : 'en'),

  'untold story'({ city, player, chance }) {
    city.controls.writeUntold(player.roleId, 1 + chance.below(20))
  },

  'leafing through the story'({ player: { game }, chance }) {
    void chance.pick([game.loadMoreLogs, game.refreshLogsNow, () => game.loadLogDayForCurrentRole(1)])()
  },

  'failed beat': mishap('failed beat'),
  'endless beat': mishap('endless beat'),
  'lost pictures': mishap('lost pictures'),
  'unanswered pictures': ({ player }) => player.canvas.leaveUnanswered(), // until the trial calls `answer()`

  async 'lost canvas'({ player, chance, live }) {
    player.canvas.unmount()
    await live(chance.below(20_000))
    player.canvas = mountFakeCanvas(player.game, chance)
  },
} satisfies Record<string, Fault>
