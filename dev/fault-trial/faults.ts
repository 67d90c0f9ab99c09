/** Everything that can go wrong between the city and the page, and what the player can do in the middle of it. */
import { currentLocale, setLocale } from '@/app/messages/catalogue'
import type { Dice } from './seeded-chance'
import type { FakePage } from './fake-page'
import { type Mishap, mountPaperCanvas } from './fake-canvas'
import type { Player } from './player'
import type { PocketCity, RequestTrouble, UpdateTrouble } from './in-process-city'

export interface Trial {
  dice: Dice
  pocket: PocketCity
  page: FakePage
  player: Player
  /** So much time passes, for city and page alike unless one of them stands still. */
  live(ms: number, who?: { city?: boolean; page?: boolean }): Promise<void>
}

type Fault = (trial: Trial) => unknown

const TICKET = '/game/stream-ticket'
const PATHS = [TICKET, '/game/state', '/game/logs', '/game/package', '/game/blocks', '/config', '/registry']

/** Most updates only tell the time, and the next one makes up for them; so the others are aimed at more often. */
const TARGETS: UpdateTrouble['kinds'][] = [
  ['clock'],
  ['state'],
  ['visual'],
  ['log_delta'],
  ['scene_state', 'furniture'],
  ['state', 'visual', 'log_delta'],
]

/** The city lives on until something is so, for two minutes at most. */
export async function until({ live }: Trial, isSo: () => boolean): Promise<void> {
  for (let waited = 0; waited < 120 && !isSo(); waited += 1) await live(1000)
}

const update =
  (fault: UpdateTrouble['fault']): Fault =>
  async (trial) => {
    const { updateTrouble } = trial.pocket
    updateTrouble.push({ fault, kinds: trial.dice.pick(TARGETS) })
    await until(trial, () => updateTrouble.length === 0)
  }

/** Lies in wait for a few requests. */
const requests =
  (trouble: (dice: Dice) => Omit<RequestTrouble, 'path'>): Fault =>
  ({ pocket, dice }) => {
    for (let left = 1 + dice.below(6); left > 0; left -= 1) {
      pocket.requestTrouble.push({ path: dice.pick(PATHS), ...trouble(dice) })
    }
  }

const mishap =
  (kind: Mishap): Fault =>
  async (trial) => {
    const { mishaps } = trial.player.canvas
    mishaps.add(kind)
    await until(trial, () => mishaps.size === 0)
  }

/** Up to an hour passes in the city at once; everybody is told all of it, and then the whole world anew. */
function jumpAhead({ pocket, player, dice }: Trial): void {
  const { current_datetime: now } = pocket.controls.snapshotFor(player.roleId).clock.game_time
  const then = Date.parse(`${now}Z`) + (2 + dice.below(58)) * 60_000
  pocket.controls.until(new Date(then).toISOString().slice(11, 16))
}

async function sleep({ pocket, dice, live }: Trial): Promise<void> {
  pocket.setFrozen(true)
  await live(dice.below(120_000), { page: false })
  pocket.setFrozen(false)
}

export const FAULTS = {
  'cut stream': update('cut'),
  'skipped update': update('skip'),
  'doubled update': update('double'),
  'late update': update('late'),
  'reordered updates': update('swap'),
  'garbled update': update('garble'),

  'silent stream': ({ pocket }) => pocket.streams.forEach((stream) => (stream.isSilent = true)),

  'slow requests': requests((dice) => ({ delay: dice.below(25_000) })),
  'failing requests': requests((dice) => ({ status: dice.pick([408, 429, 500, 502, 503]) })),
  'lost answers': requests(() => ({ lost: true })),
  'expired token': ({ pocket }) => pocket.controls.expireTokens(),

  'unreachable stream'({ pocket, player }) {
    pocket.requestTrouble.unshift(...Array.from({ length: 4 }, () => ({ path: TICKET, lost: true })))
    void player.game.resyncForeground()
  },

  async 'snapshot during playback'(trial) {
    await until(trial, () => trial.player.game.visualBacklogStats().pending > 0)
    jumpAhead(trial)
  },

  'backlog overflow': ({ pocket, player }) => pocket.streams.forEach((stream) => stream.crowd(player.roleId, 300)),

  async 'hidden page'({ page, dice, live }) {
    page.setHidden(true)
    await live(dice.below(60_000))
    page.setHidden(false)
  },

  async 'opened in the background'({ page, player, dice, live }) {
    page.setHidden(true)
    player.enter()
    await live(dice.below(30_000))
    page.setHidden(false)
  },

  async 'frozen page'(trial) {
    document.dispatchEvent(new Event('freeze'))
    await sleep(trial)
    document.dispatchEvent(new Event('resume'))
  },

  'sleeping machine': sleep, // nobody tells the page

  async 'lost network'({ page, pocket, dice, live }) {
    const { setOnline } = dice.toss() ? page : pocket // the device knows of it, or not
    setOnline(false)
    await live(dice.below(40_000))
    setOnline(true)
  },

  async 'restart of the city'({ pocket, dice, live }) {
    await pocket.close()
    await live(dice.below(20_000), { city: false })
    await pocket.reopen()
  },

  'role switch'({ player, dice }) {
    player.roleId = dice.pick(player.roleIds)
    player.enter()
  },

  'language switch': () => setLocale(currentLocale() === 'en' ? 'zh' : 'en'),

  'leafing through the story'({ player: { game }, dice }) {
    void dice.pick([game.loadMoreLogs, game.refreshLogsNow, () => game.loadLogDayForCurrentRole(1)])()
  },

  'failed beat': mishap('failed beat'),
  'endless beat': mishap('endless beat'),
  'lost pictures': mishap('lost pictures'),

  async 'lost canvas'({ player, dice, live }) {
    player.canvas.unmount()
    if (dice.toss()) player.game.resumePacketPlayback() // as one does that has failed
    await live(dice.below(20_000))
    player.canvas = mountPaperCanvas(player.game, dice)
  },
} satisfies Record<string, Fault>
