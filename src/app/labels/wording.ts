import { translate } from '@/app/messages/catalogue'
import { reportDisplayGap } from './display-gaps'

/** The backend's ids in the player's words. One that this version does not know is reported, and shown as it came. */
export function wording<Id extends string>(scope: string, keys: Record<Id, string>) {
  return (id: Id, values?: Record<string, unknown>): string => {
    if (Object.hasOwn(keys, id)) return translate(keys[id], values)
    reportDisplayGap(scope, id)
    return id
  }
}
