/**
 * What became of something after its sender has gone elsewhere is told by the house: the game by a toast, the console in
 * its frame. Whoever can speak registers; until somebody does, the news waits.
 */
import { getCurrentScope, onScopeDispose } from 'vue'
import { capitalized } from '@/app/format/capitalized'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import type { End } from './answers'
import type { Plan } from './deed'
import type { Kept } from './kept-requests'

export interface News {
  text: string
  isGood: boolean
}

type Voice = (news: News) => void

let voices: Voice[] = []
let waiting: News[] = []

/** Gives what ends it. */
export function speakNews(voice: Voice): () => void {
  voices = [...voices, voice]
  for (const news of waiting.splice(0)) voice(news)
  return () => void (voices = voices.filter((one) => one !== voice))
}

export function announce(news: News): void {
  const voice = voices.at(-1)
  if (voice) voice(news)
  else waiting = [...waiting, news].slice(-3)
}

/** Names what was sent, and for whom. */
export function announceEnd<Args extends unknown[], Receipt>(
  { called, naming }: Plan<Args, Receipt>,
  { args }: Kept<Args>,
  end: End<Receipt>,
): void {
  const isGood = 'receipt' in end
  const text = isGood ? translate('common.done_after_all') : apiErrorText(end.refusal)
  const action = [capitalized(translate(called)), naming?.(...args)].filter(Boolean).join(' ')
  announce({ text: translate('common.news', { action, text }), isGood })
}

/** For words that stand in a room of their own: once the room is gone, the house says them. */
export function useWords(say: (text: string, isGood: boolean) => void): (text: string, isGood?: boolean) => void {
  let isHere = true
  if (getCurrentScope()) onScopeDispose(() => (isHere = false))
  return (text, isGood = false) => (isHere ? say(text, isGood) : text && announce({ text, isGood }))
}
