/** What shops cost to open, and their shifts, stock and machines. Staff, takings and running costs are in shops.ts. */
import type { BusinessKind, TailorStudioDetail } from '@/app/api/business-records'
import { say, type Pair } from '../../ground/words'

interface Fittings {
  opening: number // what it costs to open such a shop
  equipment: number // what the owner has spent on machines
  post?: Pair // the job title of the staff
}

export const FITTINGS: Record<BusinessKind, Fittings> = {
  restaurant: { opening: 3000, equipment: 0, post: say('Cook', '厨师') },
  gym: { opening: 4000, equipment: 600, post: say('Coach', '教练') },
  tailor_studio: { opening: 1500, equipment: 900 },
  barbershop: { opening: 1800, equipment: 0, post: say('Stylist', '造型师') },
  furniture_workshop: { opening: 2500, equipment: 400, post: say('Joiner', '木匠') },
  workshop: { opening: 1200, equipment: 450 },
  grocery: { opening: 2000, equipment: 0 },
  bar: { opening: 3500, equipment: 0, post: say('Bartender', '调酒师') },
}

export const STARTUP_DAYS = 7 // days without rent after the opening; not for shops that are taken over
export const DISH_LIMIT = 8

/** A shop's staff take the shifts in this order. The first shift without staff is shown as vacant. */
export const SHIFTS = [
  { name: say('Day shift', '白班'), from: 7, to: 15 },
  { name: say('Evening shift', '晚班'), from: 15, to: 23 },
  { name: say('Weekend shift', '周末班'), from: 10, to: 18 },
]

/** Servings in the restaurant's pantry. Crab is always sold out, so that one dish can't be made. */
export const PANTRY: Record<string, number> = Object.fromEntries(
  Object.entries({
    flour: 18,
    pork: 9,
    green_onion: 14,
    rice: 22,
    egg: 30,
    shrimp: 6,
    tofu: 8,
    crab: 0,
    sugar: 7,
    chili: 5,
  }).map(([name, servings]) => [`tpl:ingredient.${name}`, servings]),
)

const SPIRITS = {
  gin: { name: say('Gin', '金酒'), portions: 24 },
  rum: { name: say('Rum', '朗姆酒'), portions: 16 },
  plum: { name: say('Plum wine', '梅子酒'), portions: 12 },
  whisky: { name: say('Whisky', '威士忌'), portions: 1 },
}

export const CELLAR = Object.values(SPIRITS)

export const MIXES: Record<string, { spirit: (typeof CELLAR)[number]; portions: number; mixers: Pair }> = {
  willow_fizz: { spirit: SPIRITS.gin, portions: 1, mixers: say('mint, lime, soda', '薄荷、青柠、苏打水') },
  lantern_glow: { spirit: SPIRITS.rum, portions: 2, mixers: say('grenadine, orange', '石榴糖浆、橙汁') },
  last_bus: { spirit: SPIRITS.whisky, portions: 2, mixers: say('honey, one large cube of ice', '蜂蜜、一块大冰') },
  plum_rain: { spirit: SPIRITS.plum, portions: 1, mixers: say('cold tea, a salted plum', '冷泡茶、一颗话梅') },
}

export const MIXER_COST = 4 // per glass

export const SEWING_MACHINES: Omit<TailorStudioDetail['machines'][number], 'workstation_key' | 'number' | 'in_use'>[] =
  [
    { level: 'basic', fee: 15, minutes: 90, signature_kind: null, upgrade_cost: 300 },
    { level: 'basic', fee: 15, minutes: 90, signature_kind: null, upgrade_cost: 300 },
    { level: 'top', fee: 15, minutes: 45, signature_kind: 'mood_boost', upgrade_cost: null },
  ]

export const TIMBER: [name: Pair, units: number][] = [
  [say('Pine boards', '松木板'), 26],
  [say('Oak boards', '橡木板'), 8],
  [say('Upholstery cloth', '包面布'), 11],
]
