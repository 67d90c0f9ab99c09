/** What has left and has no end yet. A reload takes it along, for the next page to look for it once (`after-reload.ts`). */
import { keep, readAllKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

export interface OpenPress<Args> {
  name: string // of the deed
  by: string | null // its player
  what: string // for them: "Send message “Hello?”"
  args: Args
  id: string // which the backend applies once
  place: string // the page on which it was pressed
  before?: string | number // the newest of its kind, or how many there were, when it left
  since: number // when it first left, by the backend's clock
  leftAt: number // when it last left, by this device's; 0 once it was refused
  arrivesBy: number // later, it can't take effect any more
}

const KEY = 'open-press:'

const left: OpenPress<never>[] = readAllKept(KEY)

export const takeLeft = (): OpenPress<never>[] => left.splice(0).filter(({ by }) => by === storedUserId())

export const noteOpen = (press: OpenPress<unknown>): void => keep(KEY + press.id, press)

export const forgetOpen = ({ id }: OpenPress<unknown>): void => keep(KEY + id, null)
