/** What the client and the backend expect of each map. Exits aren't listed here, but in the client's route table. */
import type { Capability } from '../place'

interface Needs {
  size?: [width: number, height: number]
  foreground?: boolean
  outdoor?: boolean // needs a lamp in each quarter
  home?: boolean // has furniture.json
  rooms?: string[] // besides the room `main`
  areas?: string[]
  objects?: string[]
  poses?: string[]
  can?: Capability[] // each must be possible at some pose
  busy?: number // at least this many people find something to do at once
}

const numbered = (name: string, count: number, from = 0): string[] =>
  Array.from({ length: count }, (_, i) => name.replace('#', String(from + i)))

const outdoor = true
const street: Needs = { outdoor, areas: ['busking_area'], can: ['rest', 'perform'] }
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
  agriculture_street: { outdoor, can: ['rest'], busy: 10 },
  appliance_store: { ...shop, busy },
  bar: {
    outdoor,
    areas: ['stage_performance_area'],
    objects: ['stage_deck', 'upper_light_left', 'upper_light_right'],
    can: ['order', 'bartend', 'perform'],
    busy,
  },
  barbershop: { foreground: true, can: ['haircut'], busy: 16 },
  beach: { outdoor, can: ['rest'], poses: [...numbered('fishing_#', 4), 'deck_chair_0'], busy: 14 },
  bedroom: {
    size: [256, 384],
    foreground: true,
    home: true,
    objects: ['bed_blanket', 'bed_single_blanket'],
    poses: ['bed', 'bed_2'],
    can: ['sleep', 'wash', 'bathe', 'computer'],
  },
  canteen: { foreground: true, can: ['queue', 'order', 'cook', 'eat'], busy },
  clothing_store: { ...shop, busy },
  commercial_street: { ...street, busy },
  company: { can: ['computer', 'work', 'clock'], busy },
  convenience_store: { ...shop, busy },
  courtyard: { outdoor, can: ['rest'], busy },
  downtown_street: { ...street, busy },
  farm: {
    outdoor,
    areas: [...numbered('plot_#_area', 2, 1), ...numbered('pen_#_area', 3, 1)],
    objects: ['butcher_meat'],
    busy: 16,
  },
  garden: { outdoor, foreground: true, can: ['rest', 'read'], busy },
  gym: { can: ['treadmill', 'weights', 'punch'], busy },
  home_public: { foreground: true, can: ['cook', 'eat', 'wash', 'bathe', 'rest', 'computer'], busy },
  hospital: { foreground: true, objects: numbered('patient_bed_#_blanket', 2), can: ['sleep', 'work'], busy },
  ice_cream_shop: { ...shop, busy },
  library: { can: ['read'], busy },
  office_street: { ...street, busy },
  park: { outdoor, can: ['rest', 'basketball'], poses: ['hoop_0', 'bench_0'], busy: 18 },
  pool: { outdoor, can: ['swim', 'water_play', 'rest'], busy },
  prison: { rooms: ['prison_canteen'], areas: numbered('cell_#_area', 3, 1), can: ['sleep', 'eat'], busy },
  residential_street: { ...street, busy },
  restaurant: { can: ['queue', 'order', 'cook', 'eat'], busy },
  tailor_studio: { poses: numbered('sewing_machine_#', 6), can: ['sew'], busy },
  unit_one_bedroom: { ...unit(1, [832, 672]), busy },
  unit_three_bedroom: { ...unit(3, [1152, 800]), busy },
  unit_two_bedroom: { ...unit(2, [1152, 672]), busy },
  workshop: { objects: numbered('mill_#', 6), can: ['mill'], busy },
}
