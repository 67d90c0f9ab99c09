/**
 * What was on its way when the page ended is looked for once, whichever screen is shown by now. Its end is told, and
 * forgotten: from then on a press is a new one.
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

/** All that was said with what has arrived: kept until it has left the forms in which the reload has put it back. */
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
  if (!lost?.end && !(lost?.countsOnce && press.leftAt)) forgetOpen(press) // else the next press must carry its id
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
