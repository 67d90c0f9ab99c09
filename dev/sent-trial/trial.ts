/**
 * The client's own modules against the living city, while what they send is lost, late, refused or sent twice, and the
 * player stays, looks elsewhere, reloads or takes a second tab. What the player was told is held against what the city did.
 */
import { expect, vi } from 'vitest'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import { newResident } from '../../local-world/visitor'
import { openInProcessCity, type InProcessCity } from '../fault-trial/in-process-city'
import { type Chance, createChance } from '../fault-trial/seeded-chance'
import { type Mishap, MISHAPS, openBadLine } from './bad-line'
import { openBrowser } from './tabs'
import { PASSWORD, type Scene, WISHES } from './wishes'
import { WISHES_PER_SEED } from './wishes-per-seed'

const SITUATIONS = [
  'stays',
  'looks elsewhere',
  'presses again',
  'reloads',
  'reloads and presses',
  'second tab',
] as const
type Situation = (typeof SITUATIONS)[number]

const QUIET = 150_000 // ms in which everything must be known

const API = import.meta.glob('../../src/app/api/*.ts')

/** What a page consists of here: everything that sends, and what tells. */
async function loadPage() {
  await Promise.all(Object.entries(API).map(([file, load]) => (file.endsWith('.test.ts') ? null : load())))
  const [{ deeds, resumeUnanswered }, { follow }, { speakNews }, { setLocale }] = await Promise.all([
    import('@/app/sending/deed'),
    import('@/app/sending/follow'),
    import('@/app/sending/news'),
    import('@/app/messages/catalogue'),
  ])
  setLocale('en')
  const { payFromWallet } = await import('@/app/api/wallet')
  const pursuePayment = ({ world, me }: Scene) => payFromWallet.pursue(`${world.id}:${me.id}`)
  return { deeds, resumeUnanswered, follow, speakNews, pursuePayment }
}

type Browser = ReturnType<typeof openBrowser>
type Page = Awaited<ReturnType<Browser['open']>> & Awaited<ReturnType<typeof loadPage>>

/** `only`: wishes of this name, to look into one. */
export async function runSentTrial(seed: number, only?: string): Promise<void> {
  vi.useFakeTimers({ now: new Date('2030-04-02T08:00:00Z') })
  const chance = createChance(seed)
  vi.spyOn(Math, 'random').mockImplementation(createChance(-seed).roll)
  const city = await openInProcessCity(`sent ${seed}`)
  const line = openBadLine(city)
  vi.stubGlobal('fetch', line.fetch)
  const browser = openBrowser()
  const scene = await settle(city)
  const names = chance.deal(only ? [only] : Object.keys(WISHES).filter((name) => WISHES[name]))
  const mishaps = chance.deal(MISHAPS)
  const situations = chance.deal(SITUATIONS)
  const faults: string[] = []
  try {
    for (let count = 1; count <= WISHES_PER_SEED; count += 1) {
      const trial = { name: names.next().value, mishap: mishaps.next().value, situation: situations.next().value }
      const course: string[] = Object.values(trial)
      const fault = await carryOut({ line, browser, scene, chance, course, ...trial })
      if (fault) faults.push(`Wish ${count}, ${fault}: ${course.join(', ')}`)
    }
  } finally {
    await city.close()
  }
  expect(faults, `seed ${seed}`).toEqual([])
}

/** Lets the page's time pass until something is done. */
async function meanwhile<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  void work.finally(() => (isOver = true)).catch(() => {})
  while (!isOver) await vi.advanceTimersByTimeAsync(50)
  return work
}

async function settle(city: InProcessCity): Promise<Scene> {
  const { controls } = city
  let number = 0
  const ask = async <Body>(path: string, body: object, token?: string): Promise<Body> => {
    const headers = {
      'X-KQR-Protocol-Version': String(PROTOCOL_VERSION),
      ...(token && { Authorization: `Bearer ${token}` }),
    }
    const answer = await meanwhile(city.fetch(`/api${path}`, { method: 'POST', headers, body: JSON.stringify(body) }))
    return answer.json()
  }
  const mailCode: Scene['mailCode'] = async (path, email) => {
    await ask(`/auth/${path}`, { email, locale: 'en' })
    return controls.codeFor(email)
  }
  const register: Scene['register'] = async (email) => {
    const signup = { email, code: await mailCode('register', email), password: PASSWORD, locale: 'en' }
    return controls.memory.accounts[(await ask<{ user_id: number }>('/auth/complete-signup', signup)).user_id]!
  }
  controls.until('11:00')
  controls.appoint('sam@example.com')
  const account = await register('sam@example.com')
  const { access_token } = await ask<{ access_token: string }>('/auth/login', {
    email: account.email,
    password: PASSWORD,
  })
  const { role_id } = await ask<{ role_id: string }>(
    '/role/create',
    newResident('willow_quay', { name: 'Sam' }),
    access_token,
  )
  const world = controls.memory.worlds.willow_quay!
  world.maxRoles = 10_000
  const me = world.residents[role_id]!
  const neighbour = Object.values(world.residents).find((one) => one !== me)!

  /** Signs in behind the page's back. */
  async function signIn(by: 'guest' | 'nobody' | 'player'): Promise<void> {
    localStorage.clear()
    sessionStorage.clear()
    if (by === 'nobody') return
    const key = String((number += 1)).padStart(64, '0')
    const credential = by === 'guest' ? { key } : { email: account.email, password: PASSWORD }
    const path = by === 'guest' ? '/auth/guest' : '/auth/login'
    const session = await ask<{ access_token: string; user_id: number }>(path, { ...credential, locale: 'en' })
    localStorage.setItem('access_token', session.access_token)
    localStorage.setItem('user_id', String(session.user_id))
    localStorage.setItem('is_guest', by === 'guest' ? '1' : '0')
  }
  return { controls, world, me, neighbour, account, next: () => (number += 1), register, mailCode, signIn }
}

/** What earlier wishes have used up, or left open. */
function tidyUp({ me, account, controls }: Scene): void {
  account.uses = { day: 0, spent: 0 }
  account.orders = []
  // Some stay, lest what is there already be taken for what is sent next.
  const { reach } = me
  reach.gestures = reach.gestures.slice(-3).map((one) => ({ ...one, outcome: 'accepted' }))
  reach.calls = reach.calls.slice(-3).map((one) => ({ ...one, phase: 'ended', endReason: 'player_hung_up' }))
  reach.notes = reach.notes.slice(-3)
  me.thread = me.thread.slice(-3)
  me.suggestions = me.suggestions.slice(-3).map((one) => ({ ...one, outcome: 'declined' }))
  me.declutters = []
  controls.memory.surveyRequired = false
}

interface Press {
  page: Page
  told: Word[]
}

/** What a player reads, the latest word last. */
type Word = 'done' | 'failed' | 'unknown' | 'waits'

function wordFor(error: unknown): Word {
  const { name } = Object(error)
  return name === 'Unanswered' ? 'unknown' : name === 'EarlierFirst' ? 'waits' : 'failed'
}

interface Trial {
  line: ReturnType<typeof openBadLine>
  browser: Browser
  scene: Scene
  chance: Chance
  course: string[]
  name: string
  mishap: Mishap
  situation: Situation
}

async function carryOut({
  line,
  browser,
  scene,
  chance,
  course,
  name,
  mishap,
  situation,
}: Trial): Promise<string | null> {
  const wish = WISHES[name]!
  tidyUp(scene)
  await scene.signIn(wish.by ?? 'player')
  const sent = await wish.prepare(scene)
  const before = new Set(wish.marks(scene, sent))
  const marks = () => wish.marks(scene, sent).filter((mark) => !before.has(mark)).length

  const presses: Press[] = []
  const news: Word[] = [] // told by the house
  let isOut = false // nobody has told yet what became of it
  let wished = 0

  async function open(): Promise<Page> {
    const page = await browser.open(loadPage)
    page.run(() => {
      page.speakNews(({ isGood, text }) => {
        course.push(`the house says "${text}"`)
        news.push(isGood ? 'done' : 'failed')
        isOut = false
      })
      if (presses.length) page.resumeUnanswered()
      if (presses.length && name === 'payment') page.pursuePayment(scene)
    })
    return page
  }

  function press(page: Page, isWatched = true): void {
    if (!isOut && !hasLeftSomething()) wished += 1
    isOut = true
    const press: Press = { page, told: [] }
    presses.push(press)
    const tell = (word: Word) => {
      course.push(`press ${presses.indexOf(press) + 1} reads "${word}"`)
      press.told.push(word)
      if (word !== 'unknown') isOut = false
    }
    page.run(() => {
      const sending = Reflect.apply(page.deeds.get(name)!, undefined, sent)
      const steps = { done: () => tell('done'), failed: (error: unknown) => tell(wordFor(error)) }
      if (isWatched) void page.follow(sending, steps)
      else void sending.then(steps.done, steps.failed)
    })
  }

  const hasLeftSomething = () =>
    Object.keys(localStorage).some((key) => /^(unanswered|player-wallet|shop:apple)/.test(key))
  const live = (ms: number) => vi.advanceTimersByTimeAsync(ms)

  const page = await open()
  const further = MISHAPS.filter((one) => one !== 'refused' && one !== 'twice')
  line.plan([mishap, ...(chance.toss() ? [chance.pick(further)] : [])])
  press(page, situation !== 'looks elsewhere')
  await live(chance.below(chance.pick([50, 200, 12_000])))
  if (chance.below(3) === 0) line.breakOff(chance.below(40_000))
  course.push(`after ${Date.now() % 1e6}`)
  if (situation === 'presses again' || situation === 'second tab') {
    const where = situation === 'second tab' ? await open() : page
    await live(chance.below(10_000))
    press(where)
  }
  if (situation === 'reloads' || situation === 'reloads and presses') {
    page.close()
    if (wish.isForgotten) isOut = false
    const next = await open()
    await live(chance.below(10_000))
    if (situation === 'reloads and presses') press(next)
  }
  await live(QUIET)

  const done = marks()
  for (const one of presses) one.page.close()
  page.close()
  course.push(`wished ${wished}, done ${done}`)

  const words = [...presses.map(({ told }) => told.at(-1)), ...news]
  if (done > wished + (mishap === 'twice' && !wish.hasId && !wish.isRepeatable ? 1 : 0)) return 'done too often'
  if (done === 0 && words.includes('done')) return 'told as done, but not done'
  if (done > 0 && wished === 1 && words.includes('failed') && !words.includes('done')) return 'told as failed, but done'
  const isForgotten = wish.isForgotten && presses.length === 1 && situation.startsWith('reloads')
  if (words.at(-1) === 'unknown' && !isForgotten) return 'unknown for good'
  return null
}
