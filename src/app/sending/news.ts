/**
 * Tells users how a request ended if they have left its screen, or have used it since. The game shows such news as a
 * toast. The entry screens and the console show a message. News waits until a screen has called `showNewsWith`.
 */
import { getCurrentScope, onScopeDispose } from 'vue'
import { isSameSession, markSession } from '@/app/session/session'

export interface News {
  text: string
  isGood: boolean
}

type ShowNews = (news: News) => void

let displays: ShowNews[] = [] // only the last one shows the news
let waiting: (News & { isSenderHere(): boolean })[] = []

/** Names of the requests (see `deed.ts`) whose success is visible anyway, and therefore not announced. */
export const selfEvidentDeeds = new Set(['language'])

export function showNewsWith(show: ShowNews): () => void {
  displays = [...displays, show]
  for (const news of waiting.splice(0)) if (news.isSenderHere()) show(news)
  return () => void (displays = displays.filter((one) => one !== show))
}

export function announce(news: News, player = markSession()): void {
  if (!news.text) return
  const isSenderHere = () => isSameSession(player)
  const show = displays.at(-1)
  if (!show) waiting = [...waiting, { ...news, isSenderHere }].slice(-3)
  else if (isSenderHere()) show(news)
}

/** Returns a function that shows a message: with `say`, or as news to the same player if the component is unmounted. */
export function useMessageOrNews(
  say: (text: string, isGood: boolean) => void,
): (text: string, isGood?: boolean) => void {
  const player = markSession()
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))
  return (text, isGood = false) => (isHere ? say(text, isGood) : text && announce({ text, isGood }, player))
}
