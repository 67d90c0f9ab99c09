/**
 * What became of something after its sender has gone elsewhere is told by the house: the game by a toast, the console in
 * its frame. Whoever can speak registers; until somebody does, the news waits.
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

/** The deeds whose success the screen shows by itself. */
export const inSight = new Set(['language'])

/** Gives what ends it. */
export function speakNews(voice: Voice): () => void {
  voices = [...voices, voice]
  for (const news of waiting.splice(0)) if (news.isForUs()) voice(news)
  return () => void (voices = voices.filter((one) => one !== voice))
}

/** Only whoever was signed in then may hear of it. */
export function announce(news: News, player = markSession()): void {
  if (!news.text) return
  const isForUs = () => isSameSession(player)
  const voice = voices.at(-1)
  if (!voice) waiting = [...waiting, { ...news, isForUs }].slice(-3)
  else if (isForUs()) voice(news)
}

/** For words that stand in a room of their own: once the room is gone, the house says them. */
export function useWords(say: (text: string, isGood: boolean) => void): (text: string, isGood?: boolean) => void {
  const player = markSession()
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))
  return (text, isGood = false) => (isHere ? say(text, isGood) : text && announce({ text, isGood }, player))
}
