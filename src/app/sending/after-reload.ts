/** After a reload, finds out whether the requests without an answer took effect, and tells the player. */
import { shallowReactive } from 'vue'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { keep, readKept } from '@/app/session/kept'
import { markSession, type SessionMark } from '@/app/session/session'
import { loadCode } from '@/app/waiting/code-files'
import { deeds } from './deed'
import { announce } from './news'
import { forgetOpenPress, type OpenPress, takeStoredPresses } from './open-presses'
import { lookNow } from './outcome'
import { NeverArrived } from './unanswered'

/** Arguments of requests that took effect. A draft that is restored after a reload leaves out the texts listed here. */
export const DELIVERED_ARGS = 'arrived'
export const deliveredArgs = shallowReactive<unknown[]>(readKept(DELIVERED_ARGS) ?? [])

const API = import.meta.glob(['../api/*.ts', '!**/*.test.ts'])

export function checkStoredPresses(): void {
  const [presses, player] = [takeStoredPresses(), markSession()]
  for (const press of presses) void tellOutcome(press, player)
  lookNow()
}

async function tellOutcome(press: OpenPress<never>, player: SessionMark): Promise<void> {
  const loads = deeds.has(press.name) ? [] : Object.values(API).map((load) => loadCode(load))
  const isAllLoaded = (await Promise.allSettled(loads)).every(({ status }) => status === 'fulfilled')
  const deed = deeds.get(press.name)
  if (!deed && isAllLoaded) return forgetOpenPress(press) // only an older client knew this request
  const unanswered = deed?.trackUnknownOutcome(press)
  const needsSameId = unanswered?.countsOnce && press.leftAt // with a new id, a repeat could take effect twice
  if (!unanswered?.lateOutcome && !needsSameId) forgetOpenPress(press)
  const error = press.leftAt ? unanswered : new NeverArrived()
  const tell = () => translate('common.news', { action: press.what, text: apiErrorText(error) })
  const unknown = { receipt: null, news: deed?.inReadersLanguage(tell) ?? tell() }
  const { receipt, news } = (await unanswered?.lateOutcome) ?? unknown
  if (receipt !== null) {
    keep(DELIVERED_ARGS, [...deliveredArgs, press.args])
    deliveredArgs.push(press.args)
  }
  announce({ text: news, isGood: receipt !== null }, player)
}
