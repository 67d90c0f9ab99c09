/** The homes that the phone's housing app offers: rooms to rent, and a few empty flats for sale. */
import type { HousingAppPayload, HousingListing } from '@/app/api/phone-records'
import { addressOf, BUILDING_SITE, homeId, placeName } from '../../catalogue/places/city-plan'
import { COMPOUND, LODGE } from '../../catalogue/places/places'
import { numberOf } from '../../ground/chance'
import { say, type Locale } from '../../ground/words'
import type { World } from '../../memory'

const FLATS_SHOWN = 8
const LAYOUTS = [say('One bedroom', '一居室'), say('Two bedrooms', '两居室'), say('Three bedrooms', '三居室')]
const ROOMS = [
  { number: 102, rent: 8, layout: say('Garden side', '朝花园') },
  { number: 104, rent: 6, layout: say('By the stairs', '靠楼梯') },
  { number: 201, rent: 10, layout: say('Corner room', '转角房') },
  { number: 305, rent: 9, layout: say('Under the roof', '阁楼间') },
]

export const HOMES_ON_OFFER = { flats: FLATS_SHOWN, rooms: ROOMS.length }

function flatForSale(home: string, locale: Locale): HousingListing {
  const whim = numberOf(home)
  const bedrooms = 1 + (whim % LAYOUTS.length)
  const renovation_hours = whim % 2 ? 20 * bedrooms : 0
  return {
    listing_id: home,
    bedroom_id: '',
    compound_name: placeName(COMPOUND)[locale],
    layout: LAYOUTS[bedrooms - 1]![locale],
    address_label: addressOf(home)[locale],
    tenure_kind: 'market_unit',
    bedrooms,
    daily_rent: null,
    purchase_price: 6000 + 4000 * bedrooms + 100 * (whim % 7) - 40 * renovation_hours,
    renovation_hours,
  }
}

export function homesOnOffer({ residents }: World, locale: Locale): HousingAppPayload {
  const taken = new Set([BUILDING_SITE, ...Object.values(residents).map(({ home }) => home)])
  const market_listings = Array.from({ length: taken.size + FLATS_SHOWN }, (_, n) => homeId(n))
    .filter((home) => !taken.has(home))
    .slice(0, FLATS_SHOWN)
    .map((home) => flatForSale(home, locale))
  const public_listings = ROOMS.map(({ number, rent, layout }): HousingListing => ({
    listing_id: `${LODGE}.room_${number}`,
    bedroom_id: `room_${number}`,
    compound_name: placeName(LODGE)[locale],
    layout: layout[locale],
    address_label: say(`Room ${number}`, `${number}室`)[locale],
    tenure_kind: 'public_room',
    bedrooms: 1,
    daily_rent: rent,
    purchase_price: null,
    renovation_hours: null,
  }))
  return {
    public_listings,
    market_listings,
    public_count: public_listings.length,
    market_count: market_listings.length,
  }
}
