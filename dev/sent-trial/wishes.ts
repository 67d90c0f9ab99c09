/** A wish for every request that changes something: how to prepare it, what is sent, and how to see it in the city. */
import { samplePresence } from '@/game/core/testing/sample-snapshot'
import { positionsOf } from '@/game/scene/furniture/pieces'
import type { Controls } from '../../local-world/city'
import { newInvite } from '../../local-world/invites'
import type { Account, Resident, World } from '../../local-world/memory'
import { isBoostable } from '../../local-world/state/account/boost'
import { placeOrder } from '../../local-world/state/account/shop-orders'
import { furnishing } from '../../local-world/state/home/furniture-placement'
import { newNumberIn } from '../../local-world/state/money/ledger'
import { fileReport } from '../../local-world/state/player/reported-content'
import { garmentsOf } from '../../local-world/state/things/wardrobe'
import { newNumber } from '../../local-world/backend'
import { newResident } from '../../local-world/visitor'
import type { Page } from './page'

/**
 * `createSetup` makes one such object per seed, and all wishes of that seed share it. What a wish
 * changes in the city therefore stays for the next one, unless `prepare` or `tidyUp` resets it.
 */
export interface Setup {
  controls: Controls
  world: World
  /**
   * The city's own object out of `world.residents`, not a copy: a wish that changes it changes the
   * city.
   */
  me: Resident // the player's resident
  neighbour: Resident
  account: Account // the player's, who is also an operator
  /**
   * `guestKey` draws from the same counter, so a number is used only once, but names and addresses
   * may skip some.
   */
  next(): number // a new number on each call
  guestKey(): string // an unused key, to sign in as a new guest
  register(email: string): Promise<Account> // creates another account, with `PASSWORD`
  mailCode(path: 'register' | 'forgot-password', email: string): Promise<string>
  signIn(by: 'guest' | 'nobody' | 'player'): Promise<void>
}

/**
 * `register` creates accounts with this password and `signIn` logs the player in with it, so both
 * must use the same one.
 */
export const PASSWORD = 'correct-horse'

/**
 * The sets of `marks` tell how often the city did something, and `judge` compares that with the
 * presses and with what the player was told. The three flags below loosen or tighten its checks,
 * so a wrong flag hides a defect or reports a false one. Every deed needs a key in `WISHES`, if
 * only with `null`, or the first test in `sent-trial.test.ts` fails.
 */
export interface Wish {
  /** Prepares the city, and returns the request's arguments. */
  prepare(setup: Setup): unknown[] | Promise<unknown[]>
  /** Returns a mark for each time the city carried out the request. Marks from before the first press don't count. */
  marks(setup: Setup, sent: unknown[]): unknown[]
  by?: 'guest' | 'nobody' // who is signed in
  /** Returns the arguments for a press, if they differ from those of `prepare`. */
  pressed?(page: Page, sent: unknown[], setup: Setup): unknown[]
  /**
   * If the browser repeated a request, `judge` allows one mark more than there were presses, but
   * not for these wishes: a second run must add no mark.
   */
  isRepeatable?: true // doing it again changes nothing
  /**
   * `judge` counts presses that share an id as one. Three presses before the result is known may
   * thus leave one mark, where without an id they may leave three. `runSentTrial` also deals these
   * wishes twice.
   */
  keepsId?: 'tab' | 'browser' // where the client stores the request id; the city carries out each id only once
  /**
   * For these, `judge` accepts that the player's last word is "unknown". It also accepts "failed"
   * for something done, if the browser had repeated a request.
   */
  isHidden?: true // the client can't check whether it was done, except by another press
  /** Changes the same thing from another device. Returns a function that tells whether this is still in effect. */
  moveOn?(setup: Setup, sent: unknown[]): () => boolean
}

/** Converts one of the city's numeric ids to the form that pages get. */
const asRead = (id: number): string => `key_${id}`

const WORDS = 'Hello?' // the same for all messages, so that their text doesn't tell them apart

/**
 * Each call takes a new number from the world. Calls and notes made here are told apart by it in
 * `marks`.
 */
const action = (world: World) => ({ action: newNumberIn(world), at: world.time, createdAt: new Date().toISOString() })

/**
 * Puts a call that is already under way straight into the city, so that a wish can start in the
 * middle of it. `endReason: null` means that it is still open.
 */
function call({ world, me }: Setup, lines: { speaker: 'player' | 'role'; content: string }[]): void {
  me.reach.calls.push({ ...action(world), phase: 'talking', since: world.time, lines, endReason: null })
}

const texts = (isUrgent: boolean): Wish => ({
  prepare: ({ me }) => [me.id, WORDS],
  // Both kinds of message are in one thread. What counts is whether `urgent` is there at all, so
  // `urgent: false` would also be an urgent text. The resident's own messages are left out.
  marks: ({ me }) =>
    me.thread.flatMap(({ id, fromPlayer, urgent }) => (fromPlayer && (urgent !== undefined) === isUrgent ? id : [])),
})

/**
 * Builds a wish that sets one value. `args` must also put the value into another state than
 * `wanted`: a mark that is there before the first press doesn't count, so the wish would never
 * appear as done.
 */
const setting = <Value>(path: (setup: Setup) => Value, wanted: Value, args: (setup: Setup) => unknown[]): Wish => ({
  prepare: args,
  marks: (setup) => (path(setup) === wanted ? ['so'] : []),
  isRepeatable: true,
})

/**
 * The mark is the same each time, so doing the thing twice still counts once.
 */
const isNow = (what: boolean): unknown[] => (what ? ['so'] : [])
const noteOf = ({ me }: Setup) => me.reach.notes

/** Wishes by request name. `null`: not tested, mostly because the client sends the request by itself. */
export const WISHES: Record<string, Wish | null> = {
  text: texts(false),
  'urgent-text': texts(true),
  call: {
    prepare: ({ me }) => [me.id],
    marks: ({ me }) => me.reach.calls.map((one) => one.action),
  },
  'say-in-call': {
    prepare(setup) {
      call(setup, [{ speaker: 'role', content: 'Yes?' }])
      return [setup.me.id, WORDS, { id: setup.me.reach.calls.at(-1)!.action, linesBefore: 0 }]
    },
    // Joins the call's number and the line's position, because one call can hold several lines of
    // the player. Call 7 with a line of the resident and two of the player gives `7:1` and `7:2`.
    marks: ({ me }) =>
      me.reach.calls.flatMap((one) =>
        one.lines.flatMap(({ speaker }, at) => (speaker === 'player' ? `${one.action}:${at}` : [])),
      ),
  },
  'hang-up': {
    prepare(setup) {
      call(setup, [{ speaker: 'role', content: 'Yes?' }])
      return [setup.me.id]
    },
    marks: ({ me }) => me.reach.calls.flatMap((one) => (one.endReason === 'player_hung_up' ? one.action : [])),
    isHidden: true, // the client could check whether the call has ended, but doesn't
    // Ends the old call and starts another. The returned function then checks that a late "hang
    // up" meant for the old call has not ended the new one.
    moveOn(setup) {
      const [last] = setup.me.reach.calls.slice(-1)
      // `??` keeps `player_hung_up` if the press had already ended the call; otherwise its mark
      // would vanish.
      Object.assign(last!, { phase: 'ended', endReason: last!.endReason ?? 'role_hung_up' })
      call(setup, [{ speaker: 'role', content: 'Yes?' }])
      const [next] = setup.me.reach.calls.slice(-1)
      return () => next!.endReason === null
    },
  },
  'sticky-note': {
    prepare: ({ me }) => [me.id, WORDS],
    // Notes and requests to remove one are in the same list. A removal has `content: null`, and
    // `no-sticky-note` counts just those.
    marks: (setup) => noteOf(setup).flatMap((note) => (note.content === null ? [] : note.action)),
  },
  'no-sticky-note': {
    prepare({ world, me }) {
      me.reach.notes.push({ ...action(world), content: 'Up', throughDay: 9999, delivered: true, noticed: true })
      return [me.id]
    },
    marks: (setup) => noteOf(setup).flatMap((note) => (note.content === null ? note.action : [])),
  },
  gesture: {
    prepare: ({ me }) => [me.id, 'hug'],
    marks: ({ me }) => me.reach.gestures.map((one) => one.action),
  },
  outfit: {
    prepare: ({ me }) => [me.id, garmentsOf(me)[0]!.id, ''],
    // Counts the suggestion itself, whatever the resident makes of it.
    marks: ({ me }) => me.suggestions.map((one) => one.action),
  },
  declutter: {
    prepare: ({ me }) => [me.id, 'clothing', [garmentsOf(me)[0]!.id]],
    marks: ({ me }) => me.declutters.map(({ id }) => id),
  },
  personality: {
    // Sends the tags that the resident already has, so they can't show whether the request was
    // carried out. Only `redefined` can, and it is deleted here so that it's missing before the
    // press.
    prepare: ({ me }) => {
      const { temperament, social, conduct, voice } = me.tags
      delete me.redefined
      return [me.id, { temperament, social, conduct, voice }]
    },
    marks: ({ me }) => isNow(me.redefined !== undefined),
    isHidden: true, // the new personality may show only after the resident has slept
  },
  payment: {
    prepare({ world, me, account }) {
      // Adds what one transfer costs, so that earlier payments don't leave the wallet too empty
      // for this one.
      account.wallet.carriedForward += 5
      const nothing = { product_id: null, shop_id: null, destination_id: null }
      return [
        { world_id: world.id, role_id: me.id, operation: 'transfer', amount: 5, note: '', quantity: 1, ...nothing },
      ]
    },
    // A press takes up the payment that the page still holds as unanswered, and opens a new one
    // only if there is none. The spends are handed over with ids in the form that pages get.
    pressed({ wallet }, sent, { account }) {
      const wish = Object(sent[0])
      const shown = account.wallet.spends.map(({ id }) => Object({ id: asRead(id) }))
      return [wallet.unansweredPayment(wish) ?? wallet.openPayment(wish, shown)]
    },
    marks: ({ account }) => account.wallet.spends.map(({ id }) => id),
    keepsId: 'browser',
    isHidden: true,
  },

  checkout: {
    prepare: ({ me }) => ['energy_small', 'stripe_managed', 1, me.id],
    marks: ({ account }) => account.orders.map(({ id }) => id),
  },
  'no-checkout': {
    prepare({ world, me, account }) {
      const wish = {
        product: 'energy_small',
        quantity: 1,
        channel: 'stripe_managed',
        world: world.id,
        role: me.id,
      } as const
      return [placeOrder(account, wish).id]
    },
    // Looks only at the last order, so the one placed in `prepare` must still be the last.
    marks: ({ account }) => isNow(account.orders.at(-1)?.status === 'checkout_expired'),
    isRepeatable: true,
  },
  // The local city has no App Store, so no order is ever made.
  'app-store-order': {
    prepare: ({ me }) => ['energy_small', me.id],
    // With no marks, nothing counts as done here, so `judge` objects to "done" unless a press
    // itself is known to have been carried out.
    marks: () => [],
    keepsId: 'browser',
    isHidden: true,
  },
  'no-app-store-order': null,
  'app-store-transaction': null,
  'use-item': {
    prepare({ account }) {
      account.monthCards.unused = 2
      return [{ itemId: 'month_card' }] // without `owned`, the deed's `look` can't see whether the card was used
    },
    // One mark for each card used up: with 1 of the 2 left this gives `[0]`, with none left `[0,
    // 1]`. The second card makes a double use visible.
    marks: ({ account }) => Array.from({ length: 2 - account.monthCards.unused }, (_, used) => used),
    keepsId: 'tab',
    isHidden: true,
  },
  boost: {
    prepare({ controls, me }) {
      controls.begin(me.id, 'window', { there: true })
      // Lets the city's time pass until the activity can be boosted. Its id is read only after
      // that, so that it belongs to the activity then under way.
      while (!isBoostable(me)) controls.step(1000)
      controls.grantEnergy(me.id, 2)
      return [{ role_id: me.id, activity_id: me.doing?.id, energy: 2 }]
    },
    // The list also has entries of other kinds, so only boosts are counted.
    marks: ({ account }) => account.energy.flatMap(({ id, kind }) => (kind === 'boost' ? id : [])),
    keepsId: 'tab',
  },

  furniture: {
    prepare({ world, me }) {
      const { pieces } = furnishing(world, me)!
      const positions = positionsOf(pieces)
      const picture = pieces.find(({ template_id }) => template_id.endsWith('wall_picture'))!
      // Moves the picture up or down by turns, so that each wish changes something and the picture
      // doesn't wander off. At revision 4 it moves by 1, and at revision 5 by -1, back to where it
      // was.
      positions[picture.id]!.y += me.household.revision % 2 ? -1 : 1
      return [{ role_id: me.id, unit_id: me.home, revision: me.household.revision, positions }]
    },
    // Turns the revision into marks: 4 gives 0 to 3, and a save that raises it to 5 adds the mark
    // 4.
    marks: ({ me }) => Array.from({ length: me.household.revision }, (_, revision) => revision),
  },

  block: setting(
    ({ me, neighbour }) => me.blocked.includes(neighbour.id),
    true,
    ({ me, neighbour }) => {
      // Starts from the opposite of what the wish sets, as `setting` requires; `no-block` does the
      // same the other way round.
      me.blocked = []
      return [me.id, neighbour.id]
    },
  ),
  'no-block': setting(
    ({ me, neighbour }) => me.blocked.includes(neighbour.id),
    false,
    ({ me, neighbour }) => {
      me.blocked = [neighbour.id]
      return [me.id, neighbour.id]
    },
  ),
  report: {
    prepare({ controls, me, neighbour }) {
      // A report left by an earlier wish would make this one a repetition, which adds no mark.
      controls.memory.reports = []
      return [{ reporter_role_id: me.id, target_kind: 'role', target_id: neighbour.id, reason: 'other', note: '' }]
    },
    marks: ({ controls }) => controls.memory.reports.map(({ id }) => id),
    isRepeatable: true, // the city recognises a repeated report
    isHidden: true,
  },
  survey: {
    prepare({ account }) {
      account.surveyAnswers = null
      return [{ found: 'friend', enjoys: ['story'], care: 5 }]
    },
    marks: ({ account }) => isNow(account.surveyAnswers !== null),
    isRepeatable: true,
  },

  world: {
    prepare: ({ next }) => [{ name: `Harbour ${next()}`, locale: 'en' }],
    marks: ({ controls }) => Object.keys(controls.memory.worlds),
  },
  resident: {
    prepare({ world, account, me, next }) {
      // Takes the player's other residents in this world away from the account, which leaves the
      // state that `[me.id]` below describes. They stay in `world.residents`, so their marks
      // remain and don't disturb the count.
      for (const one of Object.values(world.residents)) if (one !== me && one.owner === account.id) one.owner = null
      // Leaves out `request_id`, because the client keeps its own for the tab.
      const { request_id: _, ...wish } = newResident(world.id, { name: `Kim ${next()}` })
      return [{ ...wish, appearance: samplePresence('Kim').appearance }, [me.id]]
    },
    marks: ({ world }) => Object.keys(world.residents),
    isRepeatable: true, // nobody moves in twice under one name
    keepsId: 'tab',
  },
  'no-resident': {
    prepare({ controls, world, me, account }) {
      controls.welcome(me.id)
      const other = Object.values(world.residents).at(-1)!
      // Makes the player the owner of the resident who is to go.
      other.owner = account.id
      return [other.id, other.name]
    },
    // A resident who is no longer there gives `undefined`, which also differs from `false`. Both
    // leaving and being gone thus count as done.
    marks: ({ world }, [id]) => isNow(world.residents[String(id)]?.leaving !== false),
    isRepeatable: true,
  },

  guest: null,
  presence: null,
  'role-entry': null,
  'select-role': null,
  'push-device': null,
  'push-opened': null,

  'sign-up-code': mail('nobody'),
  'guest-code': mail('guest'),
  'password-code': {
    by: 'nobody',
    // Unlike in `mail`, the address must belong to an account, so one is registered first.
    async prepare({ next, register }) {
      return [(await register(`known-${next()}@example.com`)).email]
    },
    marks: mailsTo,
    isRepeatable: true,
    isHidden: true,
  },
  'sign-up': signUp('nobody'),
  'guest-registration': signUp('guest'),
  password: {
    by: 'nobody',
    async prepare({ next, register, mailCode }) {
      const { email } = await register(`forgetful-${next()}@example.com`)
      return [{ email, code: await mailCode('forgot-password', email!), password: `better-${next()}` }]
    },
    // Compares the hash with the plain password. This works because `sent-trial.test.ts` replaces
    // `hashPassword` with one that returns the password unchanged as `hash`. The new password has
    // its own number, so an older one can't match.
    marks: ({ controls }, [fields]) =>
      accountsOf(controls, fields).filter((account) => account.password?.hash === Object(fields).password),
    isRepeatable: true,
    isHidden: true,
  },
  'no-account': {
    by: 'guest',
    prepare: () => [{ password: null }],
    marks: ({ controls }) => controls.memory.departures.accounts.map(({ id }) => id),
    isHidden: true,
  },
  language: {
    prepare({ account }) {
      account.locale = 'en'
      return ['zh']
    },
    marks: ({ account }) => isNow(account.locale === 'zh'),
    isRepeatable: true,
  },

  ban: {
    // Registers somebody new each time, because an account banned by an earlier wish would have
    // its mark before the press.
    async prepare({ next, register }) {
      return [(await register(`rude-${next()}@example.com`)).id, 'Rude']
    },
    marks: ({ controls }, [id]) => isNow(controls.memory.accounts[Number(id)]?.banned === true),
    isRepeatable: true,
  },
  verdict: {
    prepare({ controls: { memory }, world, me, neighbour, account }) {
      const who = ({ id, name }: Resident) => ({ id, name, account: account.id })
      const about = {
        world: world.id,
        kind: 'role',
        target: neighbour.id,
        content: '',
        note: '',
        reason: 'other',
      } as const
      // Empties the list so that the report filed next is at index 0, where both the argument and
      // `marks` look for it.
      memory.reports = []
      fileReport(memory, { ...about, author: who(neighbour), reporter: who(me) })
      return [asRead(memory.reports[0]!.id), 'dismissed', '']
    },
    marks: ({ controls }) => isNow(controls.memory.reports[0]?.status === 'dismissed'),
    isRepeatable: true,
  },
  'community-qr': null, // this trial's connection can't carry a file; a browser test sends one
  'no-community-qr': {
    prepare({ world }) {
      world.communityQr = '/api/community-pictures/gone.png'
      return [{ worldId: world.id }]
    },
    marks: ({ world }) => isNow(!world.communityQr),
    isRepeatable: true,
  },
  'community-url': {
    // The number makes the link differ from the one that an earlier wish has set, which would
    // otherwise count as already there.
    prepare: ({ world, next }) => [{ worldId: world.id, url: `https://example.org/${next()}` }],
    marks: ({ world }, [fields]) => isNow(world.communityLink === Object(fields).url),
    isRepeatable: true,
  },
  'no-community-url': {
    prepare({ world }) {
      world.communityLink = 'https://example.org/'
      return [{ worldId: world.id }]
    },
    marks: ({ world }) => isNow(!world.communityLink),
    isRepeatable: true,
  },
  grant: {
    prepare: ({ account }) => [{ user_id: account.id, energy: 50 }],
    marks: ({ controls }) => controls.memory.grants.map(({ request }) => request),
    keepsId: 'tab',
    isHidden: true,
  },
  'world-invite': {
    prepare: ({ world }) => [{ worldId: world.id, note: 'For Ann' }], // each request creates another code
    marks: ({ world }) => Object.keys(world.invites),
  },
  'no-world-invite': {
    prepare({ controls, world }) {
      const id = newNumber(controls.memory)
      newInvite(world, id)
      return [{ worldId: world.id, inviteId: asRead(id) }]
    },
    // Invites are stored by code, but the request names one by its id, so this searches all of
    // them and converts each id to the form that pages get.
    marks: ({ world }, [fields]) =>
      isNow(Object.values(world.invites).some((one) => asRead(one.id) === Object(fields).inviteId && one.revoked)),
    isRepeatable: true,
  },
  'survey-gate': {
    prepare({ controls }) {
      controls.memory.surveyRequired = false
      return [true]
    },
    marks: ({ controls }) => isNow(controls.memory.surveyRequired),
    isRepeatable: true,
  },
}

/**
 * Returns a list rather than one account, so that a sign-up carried out twice shows as two.
 */
function accountsOf({ memory }: Controls, fields: unknown): Account[] {
  return Object.values(memory.accounts).filter(({ email }) => email === Object(fields).email)
}

/** Returns only the newest code as a mark, because a second mail does no harm. */
function mailsTo({ controls }: Setup, [email]: unknown[]): unknown[] {
  try {
    return [controls.codeFor(String(email))]
  } catch {
    return [] // none was mailed
  }
}

/**
 * Must stay a function declaration, like `signUp` and `mailsTo`: `WISHES` uses them further up
 * while the module loads, when a `const` down here would not be set yet. The new number gives an
 * address to which no earlier wish has had a code sent.
 */
function mail(by: 'guest' | 'nobody'): Wish {
  return {
    by,
    prepare: ({ next }) => [`new-${next()}@example.com`],
    marks: mailsTo,
    isRepeatable: true,
    isHidden: true,
  }
}

function signUp(by: 'guest' | 'nobody'): Wish {
  return {
    by,
    // Has the code mailed beforehand, so that the press sends only the sign-up itself. The code
    // and the sign-up must use the same address.
    async prepare({ next, mailCode }) {
      const email = `new-${next()}@example.com`
      return [{ email, code: await mailCode('register', email), password: PASSWORD }]
    },
    marks: ({ controls }, [fields]) => accountsOf(controls, fields).map(({ id }) => id),
    isHidden: true,
  }
}
