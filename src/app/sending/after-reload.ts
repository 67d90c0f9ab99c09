/**
 * After a reload: checks once whether the requests that had no answer yet took effect, and tells the player on
 * whichever screen is open. Then the requests are forgotten: pressing again sends a new one.
 */
import { shallowReactive } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { keep, readKept } from '@/app/session/kept'
import { markSession, type SessionMark } from '@/app/session/session'
import { loadCode } from '@/app/waiting/code-files'
import { deeds } from './deed'
import { announce } from './news'
import { forgetOpen, type OpenPress, takeLeft } from './open-presses'
import { lookNow } from './outcome'
import { NeverArrived } from './unanswered'

/** Arguments of requests that did take effect. Stored until the forms that the reload has refilled drop these texts. */
export const ARRIVED = 'arrived'
export const arrivals = shallowReactive<unknown[]>(readKept(ARRIVED) ?? [])

const API = import.meta.glob(['../api/*.ts', '!**/*.test.ts'])

export function lookBack(): void {
  const [left, player] = [takeLeft(), markSession()]
  for (const press of left) void tellEnd(press, player)
  lookNow()
}

async function tellEnd(press: OpenPress<never>, player: SessionMark): Promise<void> {
  if (!deeds.has(press.name)) await Promise.allSettled(Object.values(API).map((load) => loadCode(load)))
  const deed = deeds.get(press.name)
  const lost = deed?.lose(press)
  if (!lost?.end && !(lost?.countsOnce && press.leftAt)) forgetOpen(press) // else the next press must reuse its id
  const end = press.leftAt ? lost : new NeverArrived()
  const tell = () => translate('common.news', { action: press.what, text: apiErrorText(end) })
  const unknown = { receipt: null, news: deed?.inItsLanguage(tell) ?? tell() }
  const { receipt, news } = (await lost?.end) ?? unknown
  if (receipt !== null) {
    keep(ARRIVED, [...arrivals, press.args])
    arrivals.push(press.args)
  }
  announce({ text: news, isGood: receipt !== null }, player)
}
