import { useNotifyStore } from './notify-store'

/** Says it by a notice, in place of the warning before: "no answer yet" is over as soon as there is one. */
export function useToastWords(): (text: string, isGood?: boolean) => void {
  const { pushToast, takeBackToast } = useNotifyStore()
  let warning = 0

  return (text, isGood = false) => {
    takeBackToast(warning)
    if (!text) return
    const id = pushToast({ text, tone: isGood ? 'green' : 'red', importance: isGood ? 'normal' : 'high' })
    if (!isGood) warning = id
  }
}
