/** The words with which `screens.ts` describes the players' screens, and what each word means. */

interface ShellSpec {
  label: string
  navigation: string
  header: string
}

interface ModifierSpec {
  label: string
  rule: string
}

/**
 * The `const` type parameter keeps the literal types of the argument. Without it the lists in
 * `screenStateModels` would widen to string[], and `ScreenState` would become plain string.
 */
function fixed<const Table extends object>(table: Table): Readonly<Table> {
  for (const row of Object.values(table)) Object.freeze(row)
  return Object.freeze(table)
}

export const screenShells = fixed({
  standalone: {
    label: 'standalone entry page',
    navigation: 'entered and left through the router; does not depend on the dock of the game',
    header: "the page's own brand or title",
  },
  primary: {
    label: 'main surface',
    navigation: 'switched on a par with the other main surfaces; has neither back nor close',
    header: "the game's chrome and the surface's title",
  },
  drilldown: {
    label: 'drill-down page',
    navigation: 'pushed onto the history; back leaves one level and restores the parent as it was',
    header: 'a fixed SurfaceHeader whose leading slot holds only the back control',
  },
  flow: {
    label: 'flow page',
    navigation: 'explicit steps: previous, next, done or cancel',
    header: 'the title of the flow, with its progress where it helps; no dock',
  },
} satisfies Record<string, ShellSpec>)

export const chromeModes = Object.freeze({
  persistent: "the game's top bar and dock stay",
  immersive: "reading without distraction: the game's top bar and dock are hidden",
  standalone: "a page of its own without the game's navigation",
})

/**
 * The `Record` type demands an entry for each shell, so adding a shell without a default does not
 * compile. No shell defaults to `immersive`. A screen can depart from its shell's default:
 * `entry.world-roles` is a `drilldown`, yet names `standalone`.
 */
export const shellDefaultChrome: Readonly<Record<ShellName, ChromeMode>> = Object.freeze({
  standalone: 'standalone',
  primary: 'persistent',
  drilldown: 'persistent',
  flow: 'standalone',
})

export const screenModifiers = fixed({
  segmented: {
    label: 'segments',
    rule: 'a PxTabs strip at the top; every segment declares its own pattern, and there are as many as the content has',
  },
  filtered: {
    label: 'filters',
    rule: 'at most three filter controls are always visible; the others wait behind one that opens them',
  },
  paginated: { label: 'pages', rule: 'further pages always load through PxLoadMore' },
} satisfies Record<string, ModifierSpec>)

export const navigationOwners = Object.freeze({
  router: 'the router decides by the address',
  'ui-store': "the game shell's ui store decides and mirrors it in the address",
  'local-state': "the component's own state decides; to be moved to one of the others",
})

/**
 * Each model lists the states a screen can be in, and all of them include `normal`. `resource`
 * differs from `collection` only in lacking `empty`.
 */
export const screenStateModels = fixed({
  static: ['normal'],
  collection: ['loading', 'empty', 'error', 'normal'],
  resource: ['loading', 'error', 'normal'],
  form: ['normal', 'submitting', 'error', 'success'],
})

export const scrollModes = Object.freeze({
  screen: "the shell's body scrolls",
  nested: 'a region inside the pattern scrolls',
  none: 'the screen does not scroll vertically',
})

/**
 * These types take their names from the keys of the tables above. Renaming a key therefore turns
 * typed uses of the old name into compile errors.
 */
export type ShellName = keyof typeof screenShells
export type ChromeMode = keyof typeof chromeModes
export type ModifierName = keyof typeof screenModifiers
export type NavigationOwner = keyof typeof navigationOwners
export type StateModel = keyof typeof screenStateModels
/**
 * Indexing by model and then by number joins the lists into one union. Repeated names collapse,
 * which leaves six: normal, loading, empty, error, submitting and success.
 */
export type ScreenState = (typeof screenStateModels)[StateModel][number]
export type ScrollMode = keyof typeof scrollModes

/**
 * Looks at own keys only. With `in`, an inherited name such as 'toString' would pass as a word of
 * the table. A true result narrows `name` to the table's keys.
 */
export function isNameOf<Table extends object>(table: Table, name: PropertyKey): name is keyof Table {
  return Object.hasOwn(table, name)
}
