/** Carries out one wish (see `wishes.ts`): from the first press until the client has nothing left to do. */
import { vi } from 'vitest'
import type { Chance } from '../fault-trial/seeded-chance'
import { runClockUntil } from '../fault-trial/run-clock-until'
import type { FaultyNetwork, Mishap, ReadCondition } from './faulty-network'
import { type Browser, loadPage, type Page, usePage } from './page'
import { tidyUp } from './setup'
import { BUSY, SITUATIONS } from './situations'
import type { Press } from './tabs'
import { judge, type Word } from './verdict'
import { type Setup, WISHES } from './wishes'

const QUIET = 150_000 // ms to wait at the end, which is enough for all that the client still does

interface Trial {
  network: FaultyNetwork
  browser: Browser
  setup: Setup
  chance: Chance
  course: string[]
  name: string
  mishap: Mishap
  situation: string
  readCondition: ReadCondition
}

/** Storage keys that may remain after a sign-out. The first two prevent a second payment by the player's next press. */
const STAYS = /^(player-wallet-payment:|shop:apple-reservation:|kqr\.player-locale$|tab_player$|auth_redirect_n$)/

/** Mishaps for the wish's later requests. `refused` is missing: the city doesn't refuse what it has already done. */
const FURTHER: Mishap[] = ['answered', 'lost', 'silent', 'done but 500', 'expired', 'throttled', 'busy']

const WORDS = 'Hello?' // typed into the message field before each press, even if the wish sends something else

const nameOf = (error: unknown): string => Object(error).name

/** Returns a description of each defect that the trial found. */
export async function carryOutWish(trial: Trial): Promise<string[]> {
  const { network, browser, setup, chance, course, name, mishap, situation, readCondition } = trial
  const wish = WISHES[name]!
  network.plan([])
  tidyUp(setup)
  const sent = await wish.prepare(setup)
  await setup.signIn(wish.by ?? 'player')
  const before = new Set(wish.marks(setup, sent))
  const marks = () => wish.marks(setup, sent).filter((mark) => !before.has(mark)).length
  const atFirst = Object.keys(localStorage)

  const leaves = situation.startsWith('signs out')
  const defects: string[] = []
  const pages: Page[] = []
  const presses: PressHere[] = []
  const news: Word[] = [] // results that the player has read in toasts
  let newsAt = 0
  const player = () => localStorage.getItem('user_id')
  const pause = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  /** Whether the player doesn't know the result: the page said so, or was closed before it said anything. */
  const isUnknown = ({ told, page: { tab } }: PressHere) => (told.at(-1) ?? (tab.isOpen ? '' : 'unknown')) === 'unknown'
  const isWaiting = (one: PressHere) => one.player === player() && isUnknown(one)
  const write = (page: Page) =>
    page.run(() => {
      // like a phone's keyboard, which sends no `compositionend` while the player types
      document.body.dispatchEvent(new Event('compositionstart', { bubbles: true }))
      page.form.field('text').value = WORDS
    })
  const textOn = (page: Page) => page.run(() => page.form.field('text').value)

  async function open(reloaded?: Page): Promise<Page> {
    const page = await browser.open(loadPage, reloaded)
    pages.push(page)
    // private data, which a sign-out must remove
    page.run(() => sessionStorage.setItem('draft', 'What I have never told anybody'))
    page.run(() => page.drafts.openFor('own'))
    if (reloaded) page.run(page.checkStoredPresses)
    if (reloaded && !isKnownDone(presses) && textOn(page) !== WORDS) defects.push('the typed text is lost in a reload')
    page.run(() =>
      page.showNewsWith(({ isGood, text }) => {
        course.push(`a toast says "${text}"`)
        // Toasts for the next player don't count: they are about that player's own presses.
        if (player() === presses[0]?.player) news.push(isGood ? 'done' : 'failed')
        newsAt = Date.now()
        for (const one of presses.filter(isWaiting)) if (isGood) one.endedAt = Date.now()
        if (player() !== presses[0]?.player && !presses.some(isWaiting)) defects.push('the next player gets its toast')
      }),
    )
    return page
  }

  let leftAt = 0 // when the player signed out, so that somebody else could sign in
  const touches: Page[] = []
  const touchesOf = (page: Page) => touches.filter((touched) => touched === page).length
  function touch(page: Page): void {
    touches.push(page)
    usePage(page)
  }

  const turned: Page[] = []
  function turn(page: Page): void {
    touch(page)
    page.drafts.openFor('somebody else')
    write(page)
    turned.push(page)
  }

  /** Whether all presses so far came from this player in this tab, and none has a known result yet. */
  const isUnknownHere = ({ tab }: Page): boolean =>
    presses.length > 0 && !news.length && presses.every((one) => one.page.tab.storage === tab.storage && isWaiting(one))

  function press(page: Page): void {
    const isSecondTry = isUnknownHere(page)
    const isSettled = presses.length > 0 && Date.now() - presses.at(-1)!.at > BUSY
    const canLook = isSecondTry && !wish.keepsId && !wish.isHidden
    const own: PressHere = {
      at: Date.now(),
      player: player(),
      sent: 0,
      renewals: 0,
      isDone: false,
      heard: null,
      endedAt: 0,
      page,
      told: [],
      mustSend: !presses.length || (isSettled && !network.stays('hung') && !network.isOut() && !leaves && !canLook),
      mustLook: canLook && marks() > 0 && network.isClear(),
      mustWait: canLook && network.stays('hung'),
    }
    touch(page)
    write(page)
    const draft = page.run(() => page.form.capture())
    page.form.busy.value = true
    const touched = touchesOf(page)
    presses.push(own)
    const number = presses.length
    const tell = (word: Word, text: string = word) => {
      const reader = player()
      if (own.at <= leftAt) return void (reader && own.player && defects.push('the next player reads its result'))
      course.push(`press ${number} reads "${text}"`)
      const isBroken = own.heard !== null && own.heard.status >= 500 && !own.told.length
      const isToldSo = own.heard?.words ? text.includes(own.heard.words) : /busy|忙/.test(text)
      if (isBroken && word !== 'done' && !isToldSo) defects.push('the page does not show why the city refused')
      if (word === 'done') own.endedAt ||= Date.now()
      own.told.push(word)
    }
    page.run(() => {
      const said = wish.pressed?.(page, sent, setup) ?? sent
      const sending = page.follow(Reflect.apply(page.deeds.get(name)!, undefined, said), {
        done() {
          page.removeSentText(draft)
          tell('done')
        },
        next: () => touchesOf(page) === touched || defects.push('a late result opens another screen'),
        failed: (error: unknown) =>
          tell(nameOf(error) === 'Unanswered' ? 'unknown' : 'failed', page.apiErrorText(error)),
      })
      void sending.then(draft.finish)
    }, own)
  }

  /**
   * Signs out, checks that nothing private stays in the browser, and signs a guest in. If the session had already
   * ended, the player's data may stay, because the player may sign in again.
   */
  async function handOver(page: Page): Promise<void> {
    touch(page)
    const leaver = player()
    leftAt = Date.now()
    await runClockUntil(page.run(page.logout).catch(() => {}))
    await pause(100) // until the other tabs know of the sign-out
    const left = [localStorage, ...pages.map(({ tab }) => tab.storage)].flatMap((storage) => Object.keys(storage))
    const kept = left.filter((key) => !atFirst.includes(key) && !STAYS.test(key))
    if (leaver && kept.length) defects.push(`${kept.join(', ')} is still stored after the sign-out`)
    const signIn = page.run(async () =>
      page.storeSessionResponse(await Object(page.deeds.get('guest'))(setup.guestKey())),
    )
    await runClockUntil(signIn)
  }

  /** Whether the player knows that the last of these presses took effect. If so, the message field must be empty. */
  function isKnownDone(those: PressHere[]): boolean {
    const last = those.at(-1)?.told.at(-1)
    return last === 'done' || (last === 'unknown' && news.at(-1) === 'done' && newsAt > those.at(-1)!.at)
  }

  let isHeld = () => true // whether a later change by another device is still in effect
  const page = await open()
  const mishaps = [mishap, ...Array.from({ length: chance.below(3) }, () => chance.pick(FURTHER))]
  network.plan(mishaps, mishap === 'twice' ? 'clear' : readCondition, chance.pick([20_000, Infinity]))
  press(page)
  await pause(chance.below(chance.pick([50, 200, 12_000])))
  const breaksOff = !leaves && mishap !== 'twice' && chance.below(4) === 0
  if (breaksOff) network.breakOff(chance.below(40_000))
  const moveOn = () => void (isHeld = wish.moveOn?.(setup, sent) ?? isHeld)
  await SITUATIONS[situation]!({ page, chance, open, press, touch, turn, pause, handOver, moveOn })
  await pause(QUIET)

  const done = marks()
  const isTheirs = page.tab.isOpen && player() === presses[0]!.player
  for (const one of pages.filter(({ tab }) => tab.isOpen)) {
    const here = presses.filter((pressed) => pressed.page === one && pressed.player === player())
    if (turned.includes(one) && textOn(one) !== WORDS) defects.push('a late result changes a text for another resident')
    if (turned.includes(one) || !here.length || leaves) continue
    if (isKnownDone(here) === (textOn(one) === WORDS)) defects.push(`the field wrongly contains "${textOn(one)}"`)
  }
  for (const one of pages) one.close()
  course.push(`pressed ${presses.length}, done ${done}`)
  if (!isHeld()) defects.push('a later change by another device was undone')
  return [
    ...network.takeViolations(),
    ...defects,
    ...judge({ wish, presses, news, done, wasSentTwice: mishap === 'twice', canTell: isTheirs && network.isClear() }),
  ]
}

export interface PressHere extends Press {
  page: Page
  told: Word[]
  mustLook: boolean // the press must send nothing: an earlier one was carried out, and the page can see that
  mustSend: boolean // it must send its request: it is the first, or the earlier ones can't take effect any more
  mustWait: boolean // it must send nothing: the page can't reach the city to check the earlier one
}
