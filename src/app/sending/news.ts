/**
 * Tells players how a request ended after they have left its screen. The game shows such news in a toast, the console
 * in its frame. Both register with `speakNews`; until one has, the news waits.
 */
import { getCurrentScope, onScopeDispose } from 'vue'
import { isSameSession, markSession } from '@/app/session/session'

export interface News {
  text: string
  isGood: boolean
}

type Voice = (news: News) => void

let voices: Voice[] = []
let waiting: (News & { isForUs(): boolean })[] = []

/** Names of the deeds whose success is visible anyway, and therefore not announced. */
export const inSight = new Set(['language'])

/** Registers a function that shows news. Returns the one that unregisters it. */
export function speakNews(voice: Voice): () => void {
  voices = [...voices, voice]
  for (const news of waiting.splice(0)) if (news.isForUs()) voice(news)
  return () => void (voices = voices.filter((one) => one !== voice))
}

/** Shows news, but only while `player` is still signed in. */
export function announce(news: News, player = markSession()): void {
  if (!news.text) return
  const isForUs = () => isSameSession(player)
  const voice = voices.at(-1)
  if (!voice) waiting = [...waiting, { ...news, isForUs }].slice(-3)
  else if (isForUs()) voice(news)
}

/** Returns a function that shows a message with `say`, or through `announce` once the component is unmounted. */
export function useMessageOrNews(
  say: (text: string, isGood: boolean) => void,
): (text: string, isGood?: boolean) => void {
  const player = markSession()
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))
  return (text, isGood = false) => (isHere ? say(text, isGood) : text && announce({ text, isGood }, player))
}
