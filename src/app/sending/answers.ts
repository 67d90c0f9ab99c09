/** How each request ended, for whoever has tried the same meanwhile: in this tab or another one. */
import { ApiError } from '@/app/http/request'
import type { Plan } from './deed'
import { type Kept, keysFrom, readStored } from './kept-requests'
import { NeverArrived } from './unanswered'

export type End<Receipt> = { receipt: Receipt } | { refusal: unknown }

const ANSWERED = 'answered:' // and the request's id
const STAYS = 3600_000 // ms; a tab in the background may ask late

const ofThisPage = new Map<string, End<unknown>>() // what page storage must not hold

function leaveAnswer(id: string, end: End<unknown>, staysInPage = false): void {
  if (staysInPage) return void ofThisPage.set(id, end)
  for (const old of keysFrom(ANSWERED)) {
    const { at = 0 } = Object(readStored(old))
    if (Date.now() - at > STAYS) localStorage.removeItem(old)
  }
  try {
    localStorage.setItem(ANSWERED + id, JSON.stringify({ ...end, at: Date.now() }))
  } catch {
    // Then another tab goes on not knowing.
  }
}

/** The request waits no more. */
export function conclude<Args extends unknown[], Receipt>(
  { shelf, staysInPage }: Plan<Args, Receipt>,
  key: string,
  { id, args }: Kept<Args>,
  end: End<Receipt>,
): void {
  if (shelf.read(key, args)?.id === id) shelf.remove(key) // by now another one may lie there
  leaveAnswer(id, end, staysInPage)
}

export function answerLeft<Receipt>(id: string): End<Receipt> | null {
  if (ofThisPage.has(id)) return Object(ofThisPage.get(id))
  const { receipt, refusal } = Object(readStored(ANSWERED + id))
  if (refusal) return { refusal: revive(refusal) }
  return receipt === undefined ? null : { receipt }
}

function revive({ name, message, sent, status, detail }: ApiError): Error {
  return name === 'ApiError' ? new ApiError(message, sent, { status, detail }) : new NeverArrived('It never arrived')
}

/** They say something of the player who signs out. */
export const forgetAnswers = (): void => keysFrom(ANSWERED).forEach((key) => localStorage.removeItem(key))
