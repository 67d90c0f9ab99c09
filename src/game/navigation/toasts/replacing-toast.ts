import { useNotifyStore } from './notify-store'

/** Shows a text to the player. An empty text only removes the previous warning. */
export type Say = (text: string, isGood?: boolean) => void

/** Shows texts as toasts. Each new text removes the previous warning, which may no longer be true. */
export function useReplacingToast(tone?: 'neutral'): Say {
  const notices = useNotifyStore()
  let warning = 0

  return (text, isGood = false) => {
    // Offline, all requests fail with the same text, so an equal toast is replaced, too.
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
