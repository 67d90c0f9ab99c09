/** Sends changed parts of the state to the clients. */
import { here, type Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { attributes } from '../body/attributes'
import { housing } from '../home/housing'
import { stockMarket } from '../market/share-quotes'
import { phoneState } from '../phone/phone'
import { core } from './role-core'
import { presence, publicStatus } from './visible'

/**
 * Each payload below is a complete part, built anew, and not a difference from the one sent
 * before.
 */
const operation = 'replace'

export function tellCore({ world, tell, unheard }: Stage, me: Resident) {
  // Leaves before `core` is called, so an unheard stage doesn't pay for building the whole part.
  if (unheard) return
  const payload = core(world, me)
  tell({ kind: 'state', payload: { part: 'role_core', operation, key: me.id, payload } }, { resident: me.id })
}

export function tellAttributes({ tell }: Stage, me: Resident) {
  const payload = attributes(me)
  tell({ kind: 'state', payload: { part: 'role_attributes', operation, key: me.id, payload } }, { resident: me.id })
}

export function tellHousing({ world, tell }: Stage, me: Resident) {
  const payload = housing(world, me)
  tell({ kind: 'state', payload: { part: 'role_housing', operation, key: me.id, payload } }, { resident: me.id })
}

/**
 * The market belongs to no resident, so the key is null and one payload, built once, goes to
 * everybody.
 */
export function tellQuotes({ world, tell }: Stage) {
  const payload = stockMarket(world)
  tell({ kind: 'state', payload: { part: 'market', operation, key: null, payload } }, { everybody: true })
}

export function tellPhone({ world, tell, unheard }: Stage, me: Resident) {
  // The revision goes up before the check, so it also counts changes made while the stage is
  // unheard. It also has to go up before `phoneState` reads the resident, or the payload would be
  // built from the old number.
  me.phoneRevision += 1
  if (unheard) return
  const payload = phoneState(world, me)
  tell({ kind: 'state', payload: { part: 'role_phone', operation, key: me.id, payload } }, { resident: me.id })
}

/**
 * Unlike the core or the phone, this goes to the audience that `here` gives for the resident, not
 * to its own player alone.
 */
export const tellStatus = ({ tell }: Stage, me: Resident) =>
  tell(
    {
      kind: 'state',
      payload: { part: 'role_public_status', operation, key: me.id, payload: publicStatus(me) },
    },
    here(me),
  )

/** Shows the resident's new clothes, hair or title to everybody who watches the scene. */
export function tellLook({ tell }: Stage, me: Resident) {
  // The message can hold several residents by id, and `role_id` repeats the id inside the entry
  // because `presence` doesn't include it.
  const role_intros = { [me.id]: { ...presence(me), role_id: me.id } }
  tell({ kind: 'visual', payload: { role_intros } }, { scene: me.scene })
}
