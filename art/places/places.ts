/** Every scene that is drawn from a map, by its asset key. */
import type { Place } from './place'
import { agricultureStreet } from './places/agriculture-street'
import { applianceStore } from './places/appliance-store'
import { bar } from './places/bar'
import { barbershop } from './places/barbershop'
import { beach } from './places/beach'
import { bedroom } from './places/bedroom'
import { canteen } from './places/canteen'
import { clothingStore } from './places/clothing-store'
import { commercialStreet } from './places/commercial-street'
import { company } from './places/company'
import { convenienceStore } from './places/convenience-store'
import { courtyard } from './places/courtyard'
import { downtownStreet } from './places/downtown-street'
import { farm } from './places/farm'
import { garden } from './places/garden'
import { gym } from './places/gym'
import { homePublic } from './places/home-public'
import { hospital } from './places/hospital'
import { iceCreamShop } from './places/ice-cream-shop'
import { library } from './places/library'
import { officeStreet } from './places/office-street'
import { park } from './places/park'
import { pool } from './places/pool'
import { prison } from './places/prison'
import { residentialStreet } from './places/residential-street'
import { restaurant } from './places/restaurant'
import { tailorStudio } from './places/tailor-studio'
import { unitOneBedroom } from './places/unit-one-bedroom'
import { unitThreeBedroom } from './places/unit-three-bedroom'
import { unitTwoBedroom } from './places/unit-two-bedroom'
import { workshop } from './places/workshop'

export const PLACES: Record<string, Place> = {
  agriculture_street: agricultureStreet,
  appliance_store: applianceStore,
  bar,
  barbershop,
  beach,
  bedroom,
  canteen,
  clothing_store: clothingStore,
  commercial_street: commercialStreet,
  company,
  convenience_store: convenienceStore,
  courtyard,
  downtown_street: downtownStreet,
  farm,
  garden,
  gym,
  home_public: homePublic,
  hospital,
  ice_cream_shop: iceCreamShop,
  library,
  office_street: officeStreet,
  park,
  pool,
  prison,
  residential_street: residentialStreet,
  restaurant,
  tailor_studio: tailorStudio,
  unit_one_bedroom: unitOneBedroom,
  unit_three_bedroom: unitThreeBedroom,
  unit_two_bedroom: unitTwoBedroom,
  workshop,
}
