/** What the client and the city expect of each map, besides its ways out: those are in the route table. */
import type { Capability } from '../place'

export interface Needs {
  size?: [width: number, height: number]
  foreground?: boolean
  home?: boolean // has furniture.json
  rooms?: string[] // besides main
  areas?: string[]
  objects?: string[]
  poses?: string[]
  can?: Capability[] // some pose is good for each
  busy?: number // people who find something to do at once
}

const numbered = (name: string, count: number, from = 0): string[] =>
  Array.from({ length: count }, (_, i) => name.replace('#', String(from + i)))

const street: Needs = { areas: ['busking_area'], can: ['rest', 'perform'] }
const shop: Needs = { foreground: true, can: ['shop', 'checkout', 'queue'] }
const unit = (bedrooms: number, size: Needs['size']): Needs => ({
  size,
  home: true,
  rooms: numbered('bedroom_0#', bedrooms, 1),
  poses: [...numbered('bedroom_0#.bed', bedrooms, 1), ...numbered('bedroom_0#.bed_2', bedrooms, 1)],
  can: ['cook', 'eat', 'wash', 'bathe', 'sleep', 'rest', 'computer', 'renovate'],
})
const busy = 20

export const NEEDS: Record<string, Needs> = {
  agriculture_street: { can: ['rest'] },
  appliance_store: shop,
  bar: {
    areas: ['stage_performance_area'],
    objects: ['stage_deck', 'upper_light_left', 'upper_light_right'],
    can: ['order', 'bartend', 'perform'],
  },
  barbershop: { foreground: true, can: ['haircut'] },
  beach: { can: ['rest'] },
  bedroom: {
    size: [256, 384],
    foreground: true,
    home: true,
    objects: ['bed_blanket', 'bed_single_blanket'],
    poses: ['bed', 'bed_2'],
    can: ['sleep', 'wash', 'bathe', 'computer'],
  },
  canteen: { foreground: true, can: ['queue', 'order', 'cook', 'eat'] },
  clothing_store: shop,
  commercial_street: { ...street, busy },
  company: { can: ['computer', 'work', 'clock'] },
  convenience_store: { ...shop, busy },
  courtyard: { can: ['rest'], busy },
  downtown_street: street,
  farm: { areas: [...numbered('plot_#_area', 2, 1), ...numbered('pen_#_area', 3, 1)], objects: ['butcher_meat'] },
  garden: { foreground: true, can: ['rest', 'read'], busy },
  gym: { can: ['treadmill', 'weights', 'punch'] },
  home_public: { foreground: true, can: ['cook', 'eat', 'wash', 'bathe', 'rest', 'computer'], busy },
  hospital: { foreground: true, objects: numbered('patient_bed_#_blanket', 2), can: ['sleep', 'work'] },
  ice_cream_shop: shop,
  library: { can: ['read'] },
  office_street: street,
  park: { can: ['rest', 'basketball'] },
  pool: { can: ['swim', 'water_play', 'rest'] },
  prison: { rooms: ['prison_canteen'], areas: numbered('cell_#_area', 3, 1), can: ['sleep', 'eat'] },
  residential_street: { ...street, busy },
  restaurant: { can: ['queue', 'order', 'cook', 'eat'], busy },
  tailor_studio: { poses: numbered('sewing_machine_#', 6), can: ['sew'] },
  unit_one_bedroom: { ...unit(1, [832, 672]), busy },
  unit_three_bedroom: { ...unit(3, [1152, 800]), busy },
  unit_two_bedroom: { ...unit(2, [1152, 672]), busy },
  workshop: { objects: numbered('mill_#', 6), can: ['mill'] },
}
