import { useNotifyStore } from './notify-store'

/** An empty text takes back the last warning. */
export type Say = (text: string, isGood?: boolean) => void

/** Says it by a notice, in place of the warning before: "no answer yet" is over as soon as there is one. */
export function useToastWords(tone?: 'neutral'): Say {
  const notices = useNotifyStore()
  let warning = 0

  return (text, isGood = false) => {
    // Without a line everything fails with the same words.
    for (const shown of notices.toasts) if (shown.id === warning || shown.text === text) notices.takeBackToast(shown.id)
    if (!text) return
    const id = notices.pushToast({
      text,
      tone: tone ?? (isGood ? 'green' : 'red'),
      importance: isGood || tone ? 'info' : 'high',
    })
    if (!isGood) warning = id
  }
}
