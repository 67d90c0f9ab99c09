/** Every scene that is drawn from a map, by its asset key. */
import type { Place } from './place'
import { bedroom } from './places/bedroom'
import { commercialStreet } from './places/commercial-street'
import { convenienceStore } from './places/convenience-store'
import { courtyard } from './places/courtyard'
import { garden } from './places/garden'
import { homePublic } from './places/home-public'
import { residentialStreet } from './places/residential-street'
import { restaurant } from './places/restaurant'
import { unitOneBedroom } from './places/unit-one-bedroom'

export const PLACES: Record<string, Place> = {
  bedroom,
  commercial_street: commercialStreet,
  convenience_store: convenienceStore,
  courtyard,
  garden,
  home_public: homePublic,
  residential_street: residentialStreet,
  restaurant,
  unit_one_bedroom: unitOneBedroom,
}
