/** The words in which a player screen is described, and what each of them promises. */

interface ShellSpec {
  label: string
  navigation: string
  header: string
}

interface ModifierSpec {
  label: string
  /**
   * A sentence to be read, not a condition that this code evaluates. Where a modifier affects the
   * blocks of a pattern, the link is the `modifier` field of `PatternBlockSpec`.
   */
  rule: string
}

/**
 * One kind of block within a pattern. The pair `min` and `max` applies to the number of such
 * blocks, the pair `itemMin` and `itemMax` to the contents of each; `actions` with max 1 and
 * itemMax 2 means a single block holding no more than two actions.
 */
interface PatternBlockSpec {
  id: string
  min: number
  max: number // Infinity: as many as the screen needs
  itemMin?: number
  itemMax?: number
  alternate?: boolean // stands in for the content while the screen loads, is empty or has failed
  modifier?: ModifierName // belongs to screens with this modifier
}

interface PatternSpec {
  label: string
  blocks: readonly PatternBlockSpec[]
  rules: readonly string[]
}

/** Freezes the rows along with the table. */
function fixed<const Table extends object>(table: Table): Readonly<Table> {
  // Needed because `Object.freeze` is shallow. The rows hold only strings, so freezing rows and
  // table leaves nothing that can be changed; a row with a nested object would need one more
  // level.
  for (const row of Object.values(table)) Object.freeze(row)
  return Object.freeze(table)
}

/**
 * `satisfies` checks the fields of each row without changing the type of the table. An annotation
 * as `Record<string, ShellSpec>` would check the same, but turn `ShellName` into string and lose
 * the four names.
 */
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
 * Typed over all shell names, so the compiler reports a new shell until its default is filled in
 * here. Two shells keep the game's bars and two do without them.
 */
export const shellDefaultChrome: Readonly<Record<ShellName, ChromeMode>> = Object.freeze({
  standalone: 'standalone',
  primary: 'persistent',
  drilldown: 'persistent',
  flow: 'standalone',
})

/**
 * The key `filtered` is also used by the `browse` pattern, which ties its `filters` block to it.
 * Renaming the key means changing that block too.
 */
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
 * `static` suits a screen that neither loads nor submits: its only state is `normal`. A `form` has
 * no `loading` state, but does have `submitting` and `success`.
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

export type ShellName = keyof typeof screenShells
export type ChromeMode = keyof typeof chromeModes
export type ModifierName = keyof typeof screenModifiers
export type NavigationOwner = keyof typeof navigationOwners
export type StateModel = keyof typeof screenStateModels
/**
 * The union of the states of all models. It does not say which state goes with which model:
 * `submitting` is a `ScreenState`, though only `form` lists it.
 */
export type ScreenState = (typeof screenStateModels)[StateModel][number]
export type ScrollMode = keyof typeof scrollModes

/**
 * Builds a pattern that cannot be changed at any level. The blocks and rules are copied first, so
 * the caller's arrays stay as they were, and later changes to them do not reach the pattern.
 */
function definePatternSpec(label: string, blocks: PatternBlockSpec[], rules: string[]): PatternSpec {
  return Object.freeze({
    label,
    blocks: Object.freeze(blocks.map((block) => Object.freeze({ ...block }))),
    rules: Object.freeze([...rules]),
  })
}

/**
 * Compares correctly with any finite count, so a check against `max` needs no special case. It
 * does not survive JSON, where Infinity becomes null.
 */
const MANY = Number.POSITIVE_INFINITY
const atMostOne = (id: string): PatternBlockSpec => ({ id, min: 0, max: 1 })
const exactlyOne = (id: string): PatternBlockSpec => ({ id, min: 1, max: 1 })
/**
 * `min` is 0 because a screen may do without this block. This constant and the two helpers above
 * must be initialised before `screenPatterns`, which uses them while the module loads.
 */
const STATE: PatternBlockSpec = { ...atMostOne('state'), alternate: true }

/**
 * Each entry pairs blocks, which code can look up and count, with rules, which are sentences for
 * people. `patternBlockSpec` reads only the blocks. It searches them by id, so an id must be
 * unique within its pattern: of two equal ones, the second would never be found.
 */
export const screenPatterns = Object.freeze({
  dashboard: definePatternSpec(
    'overview',
    [
      atMostOne('hero'),
      { ...atMostOne('metrics'), itemMin: 2, itemMax: 4 },
      STATE,
      { id: 'sections', min: 0, max: MANY },
    ],
    [
      'hero and metrics are optional and come in this order',
      'the sections keep to one kind of row or card',
      'no standing row of actions for the whole page',
    ],
  ),
  browse: definePatternSpec(
    'collection',
    [atMostOne('hero'), { ...atMostOne('filters'), modifier: 'filtered' }, STATE, atMostOne('rows'), atMostOne('tail')],
    [
      'the filters stay on one line and show three controls at most',
      'the collection uses one kind of row',
      'the empty state or the load-more control ends the flow',
    ],
  ),
  detail: definePatternSpec(
    'one thing',
    [
      atMostOne('hero'),
      STATE,
      atMostOne('facts'),
      { ...atMostOne('actions'), itemMax: 2 },
      { id: 'related', min: 0, max: MANY },
    ],
    [
      'only the hero is highlighted',
      'facts are neutral pairs of label and value',
      'long related lists fold, or say how many they show',
    ],
  ),
  conversation: definePatternSpec(
    'conversation',
    [atMostOne('history'), STATE, exactlyOne('messages'), atMostOne('composer')],
    [
      'only the messages scroll, anchored at the bottom',
      'messages of one sender in a row are joined',
      'a conversation that can only be read has no composer',
    ],
  ),
  article: definePatternSpec(
    'article',
    [atMostOne('hero'), atMostOne('title'), STATE, exactlyOne('body'), { ...atMostOne('actions'), itemMax: 2 }],
    ['the body uses the reader font', 'no metrics, chips or category colours'],
  ),
  timeline: definePatternSpec(
    'timeline',
    [atMostOne('hero'), atMostOne('history'), STATE, exactlyOne('groups'), atMostOne('latest')],
    [
      'entries are grouped by date or phase',
      'entries are not chat bubbles',
      'there is a way to jump to the newest entry',
    ],
  ),
  form: definePatternSpec(
    'form',
    [exactlyOne('fields'), STATE, { ...exactlyOne('actions'), itemMax: 2 }],
    ['the submit action stays at the bottom', 'two actions at most', 'the screen uses the state model `form`'],
  ),
  launcher: definePatternSpec(
    'launcher',
    [STATE, { id: 'groups', min: 1, max: MANY }],
    ['a group is a label and the grid of its members', 'a member shows only icon, name and badge'],
  ),
  scene: definePatternSpec(
    'live canvas',
    [STATE, exactlyOne('canvas'), atMostOne('hud')],
    ['no vertical scrolling', 'the HUD lies over the canvas and does not own it'],
  ),
})

export type PatternName = keyof typeof screenPatterns

/**
 * Accepts only keys that the table itself defines; for 'constructor', which every plain object
 * inherits, the answer is false. In the true branch the compiler knows `name` as a key, so the
 * table can be indexed without a cast.
 */
export function isNameOf<Table extends object>(table: Table, name: PropertyKey): name is keyof Table {
  return Object.hasOwn(table, name)
}

/**
 * Takes plain strings, so names that the compiler could not check are checked here at run time. An
 * unknown pattern and a block foreign to a known pattern give different errors. ('launcher',
 * 'groups') returns min 1 and max Infinity, whereas ('scene', 'groups') throws, since a scene has
 * only `state`, `canvas` and `hud`.
 */
export function patternBlockSpec(pattern: string, block: string): PatternBlockSpec {
  if (!isNameOf(screenPatterns, pattern)) throw new Error(`未知页面 pattern: ${pattern}`)
  // Block ids are unique only within a pattern, so the search stays inside the given one:
  // `actions` is optional in `detail`, but required in `form`.
  const spec = screenPatterns[pattern].blocks.find(({ id }) => id === block)
  if (!spec) throw new Error(`Pattern ${pattern} 不允许区块 ${block}`)
  return spec
}
