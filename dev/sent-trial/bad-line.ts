/** A line between the tabs and the city on which one request after another meets with a mishap. */
import { abortableSleep } from '@/app/http/retry'
import type { InProcessCity } from '../fault-trial/in-process-city'
import { unlessClosed } from './tabs'

/**
 * lost: done, but the answer never arrives. dropped: never arrives itself. late: seems dropped, and arrives afterwards.
 * silent: done, and nobody says anything until the page gives up. twice: the browser sends it again by itself.
 * refused: for good.
 */
export const MISHAPS = ['answered', 'lost', 'dropped', 'late', 'slow', 'silent', 'twice', 'busy', 'refused'] as const
export type Mishap = (typeof MISHAPS)[number]

/** They are sent as what changes something is, but only ask. */
const ASKS = /^\/api\/(shop\/(overview|energy|refresh)|auth\/(login|refresh|logout))/

export function openBadLine({ fetch: carry }: Pick<InProcessCity, 'fetch'>) {
  let planned: Mishap[] = []
  let outUntil = 0 // the whole line

  const cut = () => new TypeError('Failed to fetch')
  const answer = (status: number, body: object) => new Response(JSON.stringify(body), { status })

  async function send(url: string, init: RequestInit): Promise<Response> {
    const again = () => carry(url, { ...init, signal: null })
    if (Date.now() < outUntil) throw cut()
    const mishap = (init.method !== 'GET' && !ASKS.test(url) && planned.shift()) || 'answered'
    if (mishap === 'busy') return answer(503, {})
    if (mishap === 'refused') return answer(422, { detail: 'Refused for good.' })
    if (mishap === 'late') void abortableSleep(3000).then(again)
    if (mishap === 'dropped' || mishap === 'late') throw cut()
    if (mishap === 'slow') await abortableSleep(4000, init.signal ?? undefined)
    if (mishap === 'twice') await again()
    const response = await again()
    if (mishap === 'lost') throw cut()
    if (mishap === 'slow') await abortableSleep(4000, init.signal ?? undefined)
    if (mishap === 'silent') await abortableSleep(3600_000, init.signal ?? undefined)
    return response
  }

  return {
    fetch: (url: string, init: RequestInit) => unlessClosed(send(url, init)),
    /** For the next requests that change something, and then for as long as the line is out. */
    plan(mishaps: Mishap[]): void {
      planned = [...mishaps]
    },
    breakOff(ms: number): void {
      outUntil = Date.now() + ms
    },
  }
}
