import { hairstyleDescriptions } from '@/game/sprites/looks/hairstyle-names'
import { placeName } from '../../catalogue/places/city-plan'
import { BARBER, CLOTHING_STORE, TAILOR } from '../../catalogue/places/places'
import { SEWN_GARMENTS } from '../../catalogue/things/garments'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { pick } from '../../ground/chance'
import { nextFor } from '../../ground/stage'
import { say, type Pair } from '../../ground/words'
import { writePhase } from '../../state/story/story'
import { give } from '../../state/things/bag'
import { garmentsOf, restyle, wear } from '../../state/things/wardrobe'
import { LUCA, VIVI } from '../../texts/people/regulars'
import { ACCESSORIES, CLOTHS, HAIR_WISHES, SAME_AGAIN, STYLE_WISHES } from '../../texts/story/receipts'
import { charge, result, type RecordedAction } from './recorded-action'

export const tailoring: RecordedAction = (stage, me, card) => {
  const item = nextFor(me, 'garments', SEWN_GARMENTS)
  const { name, price, facts } = itemOf(item)
  const attribute = { kind: nextFor(me, 'perks', ['mood_boost', 'fishing_luck', 'animal_affinity']), tier: 'rare' }
  charge(stage, me, 12, { kind: 'machine_fee', party: TAILOR, card: card.card_id })
  give(stage, me, item, 1, 'made', { attribute })
  writePhase(stage, me, card, { kind: 'event', name: say('Off the machine', '做好了') }, [
    result(name, {
      kind: 'tailoring',
      style_name: name,
      color_name: nextFor(me, 'cloths', CLOTHS),
      garment_name: name,
      rarity: 'rare',
      outfit_style: facts?.outfit_style ?? 1,
      outfit_variant: facts?.outfit_variant ?? 1,
      attribute_kind: attribute.kind,
      maker_name: me.name,
      studio_name: placeName(TAILOR),
      reference_price: price,
    }),
  ])
}

const AT_THE_SALON = {
  kind: 'shared_context',
  context_type: 'haircut',
  name: say('Before and after', '焕然一新'),
} as const

/** Hairstyles that are longer than the others of their group, the longest last. */
const LONGER = [23, 21, 24, 25, 28, 27]

/** Picks a similar hairstyle in the same colour, but never a longer one. The player must recognise the resident. */
export const haircut: RecordedAction = (stage, me, card) => {
  const before = me.appearance
  const own = hairstyleDescriptions.find(({ id }) => id === before.hair_style) ?? hairstyleDescriptions[0]!
  const alike = hairstyleDescriptions.filter(
    (cut) => cut !== own && cut.group.en === own.group.en && LONGER.indexOf(cut.id) <= LONGER.indexOf(own.id),
  )
  const cut = alike.length ? pick(stage.world, alike) : own
  const colour = cut.colors.find(({ id }) => id === before.hair_variant) ?? cut.colors[0]!
  restyle(stage, me, { hair_style: cut.id, hair_variant: colour.id })
  const names = { style_name: cut.name, color_name: colour.name, barber_name: LUCA.name }
  writePhase(stage, me, card, AT_THE_SALON, [
    result(cut.name, {
      kind: 'haircut',
      before,
      after: me.appearance,
      request: nextFor(me, 'cuts', HAIR_WISHES),
      ...names,
    }),
  ])
  charge(stage, me, 18, { kind: 'haircut_fee', party: BARBER, card: card.card_id })
}

/** Never replaces an accessory, because the player could not restore it. */
export const styling: RecordedAction = (stage, me, card) => {
  const before = me.appearance
  const fee = 25
  const changes: Pair[] = []
  const newest = garmentsOf(me).at(-1)
  if (newest) {
    wear(stage, me, newest)
    changes.push(nameOf(newest.template_id))
  }
  if (!before.accessory_style) {
    const [accessory_style, accessory] = nextFor(me, 'accessories', ACCESSORIES)
    restyle(stage, me, { accessory_style, accessory_variant: 1 })
    changes.push(accessory)
  }
  const request = nextFor(me, 'styles', STYLE_WISHES)
  writePhase(stage, me, card, AT_THE_SALON, [
    result(changes.at(-1) ?? SAME_AGAIN, {
      kind: 'styling',
      before,
      after: me.appearance,
      changes,
      fee,
      duration_minutes: 10,
      stylist_name: VIVI.name,
      request,
    }),
  ])
  charge(stage, me, fee, { kind: 'clothing_purchase', party: CLOTHING_STORE })
}
