/**
 * Open presses: requests that were sent and whose outcome is not known yet. They are stored, so that the next page can
 * look for their effect after a reload (`after-reload.ts`). The wallet also stores its unanswered payments for all
 * browser tabs (`app/api/wallet.ts`).
 */
import { keep, readAllKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

export interface OpenPress<Args> {
  name: string
  by: string | null // the id of the user who pressed
  what: string // the request's name for the player: "Send message “Hello?”"
  args: Args
  id: string // the request's id; stays the same if the player repeats the request
  place: string // the address of the page on which the player pressed
  before?: string | number // if a message is sent: id of the newest message that the page had loaded
  since: number // when it was first sent, by the backend's clock
  leftAt: number // when it was last sent, by this device's clock; 0 if the backend refused the client as outdated
  arrivesBy: number // after this time it can't take effect any more
}

const KEY = 'open-press:'

const fromBeforeReload: OpenPress<never>[] = readAllKept(KEY)

export const takeStoredPresses = (): OpenPress<never>[] =>
  fromBeforeReload.splice(0).filter(({ by }) => by === storedUserId())

export const storeOpenPress = (press: OpenPress<unknown>): void => keep(KEY + press.id, press)

export const forgetOpenPress = ({ id }: OpenPress<unknown>): void => keep(KEY + id, null)
