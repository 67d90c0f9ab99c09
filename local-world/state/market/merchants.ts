/** Who sells what today. Quantities and prices are not stored: they are computed from a table and the day. */
import type { MarketplaceStall, StallListing } from '@/app/api/phone-records'
import { GROCERY, MARK_UPS, STALLS, type Stance, type Ware } from '../../catalogue/businesses/market'
import { SHOPS } from '../../catalogue/businesses/shops'
import { placeName } from '../../catalogue/places/city-plan'
import { SHOPPING_STREET } from '../../catalogue/places/places'
import { itemOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { DAY, dayOf, gameTime } from '../../ground/game-time'
import { callName, fill, type Locale, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { floatingPrice } from './supermarket-prices'

/**
 * Only floating wares depend on the day; the others cost their base price on every day.
 */
export const warePrice = (world: World, { item, pricing, base }: Ware, day = dayOf(world.time)): number =>
  pricing === 'floating' ? floatingPrice(world, item, base, day) : base

/**
 * Rounds to tenths, so 12 at a factor of 0.8 becomes 9.6. The tiny addend can lift a small product
 * that floating point left just under a half.
 */
const scaledPrice = (price: number, factor: number) => Math.round((price * factor + Number.EPSILON) * 10) / 10

export interface Lot {
  ware: Ware
  quantity: number
  price: number // for one piece, with the merchant's mark-up
}

/**
 * A stall or a grocery on one particular day. It is built anew on each call, so changing its lots
 * has no lasting effect.
 */
export interface Merchant {
  id: string
  owner: Resident
  name: Pair
  place: Pair
  stance: Stance
  lots: Lot[]
}

/**
 * Draws 1 to `most` pieces of each ware, but a single piece of clothing. The draw depends on the
 * merchant's id, the ware's position and the day: it holds for the whole day, and reordering
 * `wares` changes the quantities.
 */
function shelves(world: World, id: string, wares: readonly Ware[], stance: Stance, most: number, day: number): Lot[] {
  return wares.map((ware, index) => ({
    ware,
    quantity: ware.category === 'clothing' ? 1 : 1 + (numberOf(`${id} ${index} ${day}`) % most),
    price: scaledPrice(warePrice(world, ware, day), MARK_UPS[stance]),
  }))
}

const calledBy = (world: World, { name }: Resident) => callName(name, world.locale)

/**
 * Returns null if the owner's persona has no stall, or if the owner arrives after `day`.
 */
function stallOf(world: World, owner: Resident, day = dayOf(world.time)): Merchant | null {
  const kind = STALLS[owner.persona]
  if (!kind || dayOf(owner.arrivedAt) > day) return null
  const id = `stall_${owner.id}`
  const name = fill(kind.name, { name: calledBy(world, owner) })
  const lots = shelves(world, id, kind.lots, kind.stance, 6, day)
  return { id, owner, name, place: placeName(SHOPPING_STREET), stance: kind.stance, lots }
}

/**
 * An owner has at most one grocery here, however many shops of that kind are in the list. It
 * counts from its opening day on.
 */
export function groceryOf(world: World, owner: Resident, day = dayOf(world.time)): Merchant | null {
  if (!owner.shops.some(({ kind, openedDay }) => kind === 'grocery' && openedDay <= day)) return null
  const id = `grocery_${owner.id}`
  const { en, zh } = SHOPS.grocery.name
  const name = fill({ en: `${en} ({name})`, zh: `${zh}（{name}）` }, { name: calledBy(world, owner) })
  const lots = shelves(world, id, GROCERY.sells, GROCERY.stance, 14, day)
  return { id, owner, name, place: placeName(SHOPPING_STREET), stance: GROCERY.stance, lots }
}

/**
 * Residents without a stall yield an empty list, which flatMap removes. An omitted `day` is passed
 * on as undefined, so the default of stallOf makes it today.
 */
export const stallsIn = (world: World, day?: number): Merchant[] =>
  Object.values(world.residents).flatMap((owner) => stallOf(world, owner, day) ?? [])

export const groceriesIn = (world: World, day?: number): Merchant[] =>
  Object.values(world.residents).flatMap((owner) => groceryOf(world, owner, day) ?? [])

/**
 * Null means that groceries don't buy this ware, which is different from a price of 0. The share
 * is taken from today's price without a mark-up.
 */
export const buybackPrice = (world: World, ware: Ware): number | null =>
  GROCERY.buys.includes(ware) ? scaledPrice(warePrice(world, ware), GROCERY.buybackShare) : null

/**
 * Adds up all lots if no ware is given.
 */
export const quantityOf = (lots: Lot[], ware?: Ware): number =>
  lots.reduce((sum, lot) => sum + (!ware || lot.ware === ware ? lot.quantity : 0), 0)

export const marketplaceStalls = (world: World, locale: Locale): MarketplaceStall[] =>
  stallsIn(world).map(({ owner, name, place, stance }) => ({
    owner_role_id: owner.id,
    name: name[locale],
    place_name: place[locale],
    stance,
    price_multiplier: MARK_UPS[stance],
  }))

/**
 * The number in listing_id is the position in `lots`, starting at 1. Unlike the price in a lot,
 * unit_price has no mark-up; marketplaceStalls gives the multiplier separately. Listings expire at
 * the end of today, when new quantities are drawn.
 */
export const listingsOf = (world: World, { id, lots }: Merchant): StallListing[] =>
  lots.map(({ ware, quantity }, index) => ({
    listing_id: `${id}_${index + 1}`,
    template_id: ware.item,
    variant_key: ware.key,
    name: itemOf(ware.item).name,
    item_type: itemOf(ware.item).type,
    unit_price: warePrice(world, ware),
    quality: ware.quality,
    remaining_quantity: quantity,
    garment_rarity: ware.rarity,
    expires_at: gameTime(dayOf(world.time) * DAY).current_datetime,
  }))
