/**
 * Pays, uses cards and buys energy as a player does. This player knows only what the screen says, and tries again as
 * long as the result is unknown.
 */
import type { Page } from 'playwright-core'
import type { Chance } from '../dev/fault-trial/seeded-chance'
import type { Controls } from '../local-world/city'
import type { Account, Resident, World } from '../local-world/memory'
import { isBoostable } from '../local-world/state/account/boost'
import { goTo } from './go-to'
import { isUnanswered, type Mishap, press, read, REFUSAL, sendLateRequests } from './money-mishaps'

export interface Player {
  tab: Page
  otherTab: Page
  address: string // of the game
  world: World
  me: Resident
  chance: Chance
  controls: Controls
  account: Account
  secondTab: Iterator<SecondTab, never>
  /** Lets one more payment through, then no payment and no sync of the wallet until the returned function is called. */
  blockPayments(): () => void
  note(event: string): void
}

/** What the second tab does. repeats: it repeats an unanswered payment or, for energy, cancels the open checkout. */
export const SECOND_TAB = ['idle', 'repeats'] as const
type SecondTab = (typeof SECOND_TAB)[number]

export interface Verdict {
  done: boolean // according to the screen
  amount: number // of money, energy or cards
}

export const CHAT = /[Uu]rgent/

/** Opens a view by way of the conversation, so that its page is mounted anew. */
export async function open({ address }: Pick<Player, 'address'>, page: Page, query: string) {
  await goTo(page, `${address}&surface=player`)
  await read(page, { chat: CHAT })
  await goTo(page, `${address}&${query}`)
}

const impatience = ({ chance }: Player) => 1 + chance.below(2)

/** Chooses an option in one step, because any scrolling closes the list. */
const choose = (page: Page, option: number) =>
  page
    .locator('[role=combobox]:visible')
    .last()
    .evaluate((select, steps) => {
      const keys = ['Enter', 'Home', ...Array.from({ length: steps }, () => 'ArrowDown'), 'Enter']
      for (const key of keys) select.dispatchEvent(new KeyboardEvent('keydown', { key }))
    }, option)

const FORMS = {
  transfer: (page: Page, size: number) => page.getByLabel('Amount').fill(String(10 * size + 11)),
  snacks: choose,
  medicine: choose,
  async food(page: Page, size: number) {
    await page.locator('.px-list-group [aria-expanded=false]:visible').nth(size).dispatchEvent('click')
    await press(page, /^Choose item$/)
    await read(page, { checkout: /Deliver to/ })
    await choose(page, 0)
  },
}

const WALLET = {
  unanswered: /Retrying will not charge twice/,
  paid: /−\$\d|Earlier payments/, // lines of the payment history
  refused: new RegExp(REFUSAL),
  form: /Continue|\d+ items/,
}

export const payFromWallet = (operation: keyof typeof FORMS) =>
  async function (player: Player, [firstMishap]: Mishap[]): Promise<Verdict> {
    const { tab, otherTab, chance, note } = player
    const size = chance.below(2)
    const wallet = `surface=player&player_page=wallet&wallet_tab=${operation}`
    let amount = 0

    async function fillIn(page: Page) {
      await FORMS[operation](page, size)
      await press(page, /^Continue$/)
      amount = (await read(page, { question: /Spend \$(\d+)/ })).figure
    }

    async function pay(page: Page) {
      await fillIn(page)
      await press(page, /^Pay$/, impatience(player))
    }

    async function seeThrough(page: Page): Promise<boolean> {
      for (;;) {
        const { sight } = await read(page, WALLET)
        if (sight === 'paid' || sight === 'refused') return sight === 'paid'
        if (sight === 'form') {
          await open(player, page, wallet) // the screen shows no payment, so none was made
          await pay(page)
        } else if (chance.below(4)) await press(page, /^Retry$/, impatience(player), WALLET.unanswered)
        else await reload(player, page)
      }
    }

    // The second tab pays only after an unanswered payment. After an answered one, that would be a new payment.
    const second = isUnanswered(firstMishap) ? player.secondTab.next().value : 'idle'
    for (const page of second === 'idle' ? [tab] : [otherTab, tab]) {
      await open(player, page, wallet)
      await read(page, { form: WALLET.form })
    }
    if (second === 'idle') {
      await pay(tab)
      return { done: await seeThrough(tab), amount }
    }

    note(`a second tab ${second}`)
    const unblockPayments = player.blockPayments()
    await pay(tab)
    await read(tab, { unanswered: WALLET.unanswered })
    await pay(otherTab)
    unblockPayments()
    const done = await seeThrough(otherTab)
    // The first tab still promises that a retry will not charge twice, so the player retries there, too.
    while ((await read(tab, WALLET)).sight === 'unanswered') await press(tab, /^Retry$/, 1, WALLET.unanswered)
    return { done, amount }
  }

async function reload({ note }: Player, page: Page) {
  note('reloaded')
  await sendLateRequests(page)
  await page.reload()
}

const SHOP = 'surface=player&player_page=shop'
const OWNED = /You have (\d+)/

export async function useCard(player: Player): Promise<Verdict> {
  const { tab, chance } = player
  await open(player, tab, SHOP)
  const { figure: before } = await read(tab, { owned: OWNED })
  for (let way = ''; ;) {
    const { sight, figure } = await read(tab, {
      refused: new RegExp(REFUSAL),
      asked: /Use a month card on/,
      owned: OWNED,
    })
    if (sight === 'refused') {
      await press(tab, /^Never mind$/)
      return { done: false, amount: 1 }
    }
    // If the question has closed after "Use", the card counts as used, even if the number of cards is still the same.
    if (sight === 'owned' && (figure < before || way === 'use')) return { done: true, amount: 1 }
    if (sight === 'owned') await press(tab, /^(Use|Add one)$/)
    way = sight === 'owned' ? 'use' : chance.pick(['use', 'use', 'look', 'reload'])
    if (way === 'use') await press(tab, /^Use$/, impatience(player))
    else if (way === 'look') await press(tab, /^Never mind$/)
    else await reload(player, tab)
  }
}

export async function boost(player: Player): Promise<Verdict> {
  const { tab, chance, controls, world, me } = player
  controls.begin(me.id, 'window', { there: true })
  // Lets the activity begin and run for 30 s.
  while (!isBoostable(me) || world.time < (me.doing?.since ?? 0) + 30) controls.step(1000)
  const sights = {
    refused: /Refused for good|sped up any more/,
    asked: /to finish · You have/,
    closed: /At the window/,
  }
  const balance = async () => {
    await open(player, tab, SHOP)
    return (await read(tab, { energy: /Energy ([\d,]+)/ })).figure
  }
  const ask = async () => {
    await open(player, tab, 'surface=log')
    await press(tab, /^Speed up$/)
  }

  const before = await balance()
  for (await ask(); ;) {
    const question = { asked: sights.asked, closed: sights.closed }
    // After a lost answer, the question closes by itself once the client knows that the boost has arrived.
    if ((await read(tab, question)).sight === 'asked')
      await press(tab, /^Finish now for|^Use your/, impatience(player)).catch(() => {})
    const { sight } = await read(tab, question)
    const toast = (await tab.locator('.toast').allTextContents()).at(-1)
    if (sight === 'asked' && sights.refused.test(toast ?? '')) return { done: false, amount: 0 }
    if (sight === 'asked' && chance.below(4)) continue
    if (sight === 'asked') await reload(player, tab).then(() => read(tab, { closed: sights.closed }))
    const now = await balance()
    if (now < before) return { done: true, amount: before - now }
    await ask()
  }
}

export async function buyEnergy(player: Player): Promise<Verdict> {
  const { tab, otherTab, chance, account, note } = player
  const verdict = (done: boolean) => ({ done, amount: 120 })
  const isAtCheckout = () => tab.url().includes('/api/checkout/')
  await open(player, tab, `${SHOP}-item&player_item=product:energy_small`)

  for (let tries = 1; !isAtCheckout(); tries++) {
    if (tries > 8) throw new Error('The checkout did not open after 8 tries')
    const { sight } = await read(tab, { refused: new RegExp(REFUSAL), ready: /Card & more/ })
    if (sight === 'refused') return verdict(false)
    await press(tab, /^Card & more|^Continue to payment$/, tries > 4 ? 1 : impatience(player))
    await tab.waitForFunction(() => {
      const buttons = [...document.querySelectorAll<HTMLElement>('button:enabled')]
      return buttons.some(
        ({ offsetWidth, innerText }) => offsetWidth && /^(Card &|Continue to|Go back)/.test(innerText),
      )
    })
  }

  const hasSecondTab = player.secondTab.next().value !== 'idle'
  if (hasSecondTab) {
    await open(player, otherTab, SHOP)
    await read(otherTab, { pending: /Cancel checkout/ })
  }
  const way = chance.pick([/^Pay$/, /^Pay$/, /^Pay$/, /^Pay slowly/, /^Decline/, /^Go back$/])
  await tab.getByRole('button', { name: way }).click()
  await tab.waitForURL(/\/world\//)

  const ENDS = { paid: /Payment received/, unpaid: /nothing was charged|Checkout canceled/ }
  let { sight }: { sight: string } = await read(tab, {
    ...ENDS,
    unknown: /has not been confirmed/,
    untold: /^(?!.*Checking).*Energy pack/,
  })
  if (sight === 'unknown' || sight === 'untold') {
    const order = account.orders.at(-1)!
    if (order.paidAt && chance.toss()) order.paidAt = new Date().toISOString() // now a slow payment arrives
    await press(tab, /^My orders$/)
    const newest = (status: string) => new RegExp(`^(?:(?!×).)*× 1 (?:${status})`)
    const rows = { paid: newest('Delivered'), unpaid: newest('Expired|Payment failed'), open: newest('Awaiting') }
    while ((sight = (await read(tab, rows)).sight) === 'open') await press(tab, /^Cancel checkout$/, 1, rows.open)
  }
  // The second tab checks the order every ten seconds, and may know the result by now.
  const offers = { cancel: /Cancel checkout/, none: /^(?!.*Cancel checkout)/ }
  if (hasSecondTab && sight === 'paid' && (await read(otherTab, offers)).sight === 'cancel') {
    note('canceled in a second tab')
    await press(otherTab, /^Cancel checkout$/, 1, offers.cancel)
    await read(otherTab, { paid: ENDS.paid })
  }
  return verdict(sight === 'paid')
}
