import { translate } from '@/app/messages/catalogue'
import { reportDisplayGap } from './display-gaps'

/** Returns a function that translates the backend's ids. */
export function wording<Id extends string>(scope: string, keys: Record<Id, string>) {
  return (id: Id, values?: Record<string, unknown>): string => {
    if (Object.hasOwn(keys, id)) return translate(keys[id], values)
    reportDisplayGap(scope, id)
    return id
  }
}
