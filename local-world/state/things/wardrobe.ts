/** Changes a resident's clothes and looks. The outfit in `appearance` is always that of the garment in `wearing`. */
import type { Appearance, PackageItem } from '@/game/core/world/records'
import { garmentOf } from '../../catalogue/things/garments'
import { itemOf } from '../../catalogue/things/items'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { tellAttributes, tellCore, tellLook } from '../shown/tell'
import { add, stow, unstow } from './bag'

export const garmentsOf = ({ bag }: Resident): PackageItem[] =>
  bag.filter(({ template_id }) => itemOf(template_id).type === 'clothing')

export function wear(stage: Stage, me: Resident, garment: PackageItem) {
  const { outfit_style, outfit_variant } = itemOf(garment.template_id).facts ?? {}
  if (!me.bag.includes(garment) || !outfit_style || !outfit_variant) {
    throw new Error(`${me.id} has no ${garment.template_id} to put on`)
  }
  const before = me.wearing
  me.wearing = { ...garment }
  unstow(stage.world, me, garment, 1, 'changed')
  stow(stage.world, me, before, 1, 'changed')
  me.appearance = { ...me.appearance, outfit_style, outfit_variant }
  tellCore(stage, me)
  tellAttributes(stage, me)
  tellLook(stage, me)
}

export function restyle(stage: Stage, me: Resident, changes: Partial<Appearance>) {
  me.appearance = { ...me.appearance, ...changes }
  const item = garmentOf(me.appearance)
  if (item !== me.wearing.template_id) {
    const owned = me.bag.find(({ template_id }) => template_id === item)
    return wear(stage, me, owned ?? add(stage.world, me, item, 1, 'received'))
  }
  tellCore(stage, me)
  tellLook(stage, me)
}
