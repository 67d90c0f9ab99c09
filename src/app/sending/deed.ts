/**
 * Every request that changes something is declared once, in `app/api/`: what it is called, how it goes out, and how it is
 * known again when its answer got lost. There are three ways to know:
 *
 * - A payment, an operator's grant: the backend applies one id once. The very same request goes out again.
 * - A sticky note, a text, an invitation: it leaves a trace. `traces` finds all that look like it, and one that was not
 *   there before is it.
 * - A switch, a ban, a deletion: `isSo` reads whether things are now as they were to be.
 *
 * Where neither `traces` nor `isSo` is given, the request may go out again: it carries the id, or a second one changes
 * nothing more.
 */
import type { wire } from '@/app/http/api-client'
import { storedUserId } from '@/app/session/session-keys'
import { type Kept, keysFrom, pageShelf, type Shelf, storageShelf, type TraceId } from './kept-requests'
import { resume } from './look-again-later'
import { carryOut } from './send-once'

/** The only hands that may change something. `id` is the same for every try. */
type Hands = typeof wire & { id: string }

export interface Trace<Receipt> {
  id: TraceId
  receipt: Receipt
}

type Send<Args extends unknown[], Receipt> = (hands: Hands, ...args: Args) => Promise<Receipt>

/** How it is known again. */
interface Marks<Args extends unknown[], Receipt> {
  traces?(...args: Args): Promise<Trace<Receipt>[]>
  isSo?(...args: Args): Promise<Receipt | null> // null: no

  /**
   * What it is about, where that is less than all that it says. While one is unanswered, another one about the same is its
   * second try; or a newer wish, where the truth can be seen; or, if it `isAlone`, it has to wait.
   */
  about?(...args: Args): string
  isAlone?: boolean
  staysInPage?: boolean // what it says is nothing for page storage: a password, a file
  shelf?: Shelf<Args>
  prefix?(): string // of its keys in page storage
  isNo?(error: unknown): boolean // whether nothing came of it, where that is not for the road to say
  naming?(...args: Args): string // whom or what it is for, where news may come late: "#7", "Hello?"
  isQuiet?: boolean // the client sends it by itself, and again: nobody is told
}

export interface Plan<Args extends unknown[], Receipt> extends Marks<Args, Receipt> {
  name: string // where it waits in page storage
  called: string // key of the text that names it to the player; the console's words are their own key
  send: Send<Args, Receipt>
  shelf: Shelf<Args>
  prefix(): string
  keyOf(args: Args): string
}

export interface Deed<Args extends unknown[], Receipt> {
  /** Done, with a receipt; or it fails: as the request was refused, or with `Unanswered`. */
  (...args: Args): Promise<Receipt>
  /** What still waits for its answer, sent from this page or another one. */
  unanswered(about: string): Kept<Args> | null
  /** Finds out what became of it, and has it told. */
  pursue(about: string): void
}

/** All there are, by name. */
export const deeds = new Map<string, (...args: never) => Promise<unknown>>()

const resumers = new Set<() => void>()
let isResumed = false // deeds whose code comes later do so at once

/** Finds out what became of everything that the signed-in player's earlier pages have left unanswered. */
export function resumeUnanswered(): void {
  isResumed = true
  for (const resumeOwn of resumers) resumeOwn()
}

export function deed<Args extends unknown[], Receipt>(
  name: string,
  called: string,
  send: Send<Args, Receipt>,
  marks: Marks<Args, Receipt> = {},
): Deed<Args, Receipt> {
  const { staysInPage, about = (...args) => (staysInPage ? '' : JSON.stringify(args)) } = marks
  const plan: Plan<Args, Receipt> = {
    name,
    called,
    send,
    shelf: staysInPage ? pageShelf() : storageShelf(),
    prefix: () => `unanswered:${storedUserId()}:${name}:`,
    ...marks,
    keyOf: (args) => plan.prefix() + about(...args),
  }
  const resumeOwn = () => keysFrom(plan.prefix()).forEach((key) => resume(plan, key))
  if (!marks.prefix) resumers.add(resumeOwn) // a prefix of its own need not say whose it is
  if (!marks.prefix && isResumed) resumeOwn()
  const carry = (...args: Args) => carryOut(plan, args)
  deeds.set(name, carry)
  return Object.assign(carry, {
    unanswered: (subject: string) => plan.shelf.read(plan.prefix() + subject),
    pursue: (subject: string) => resume(plan, plan.prefix() + subject),
  })
}
