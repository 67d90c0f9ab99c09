/**
 * The patterns that a screen can have. A pattern says which blocks the screen consists of, how many of each block there
 * may be, and which rules the screen must follow.
 */
import { isNameOf, type ModifierName } from './screen-words'

/**
 * Two levels of counting meet here. `min` and `max` bound how often the block occurs on a screen,
 * `itemMin` and `itemMax` bound the entries inside one block. For the dashboard's `metrics` (0 to
 * 1 blocks, 2 to 4 items), leaving the block out is fine, but a block with one item falls short.
 */
interface PatternBlockSpec {
  id: string
  min: number
  max: number
  /**
   * Left out, like `itemMax`, when the pattern sets no bound on that side; readers must treat
   * undefined as no limit, not as 0.
   */
  itemMin?: number
  itemMax?: number
  alternate?: boolean // shown while the content loads, is empty or has failed, usually in its place
  modifier?: ModifierName // only for screens with this modifier
}

interface PatternSpec {
  label: string
  blocks: readonly PatternBlockSpec[]
  rules: readonly string[]
}

/**
 * Copies each block before freezing it, so that a constant such as `STATE`, which goes into every
 * pattern, is not itself frozen or shared. `Object.freeze` reaches one level only, hence the
 * separate calls for the blocks, both arrays and the outer object.
 */
function definePatternSpec(label: string, blocks: PatternBlockSpec[], rules: string[]): PatternSpec {
  return Object.freeze({
    label,
    blocks: Object.freeze(blocks.map((block) => Object.freeze({ ...block }))),
    rules: Object.freeze([...rules]),
  })
}

const MANY = Number.POSITIVE_INFINITY
const atMostOne = (id: string): PatternBlockSpec => ({ id, min: 0, max: 1 })
const exactlyOne = (id: string): PatternBlockSpec => ({ id, min: 1, max: 1 })
const STATE: PatternBlockSpec = { ...atMostOne('state'), alternate: true }

/**
 * The keys are the pattern names, and `PatternName` is derived from them, so a new entry extends
 * the type without further edits.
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
 * Finds the limits of one block in one pattern and throws instead of returning undefined.
 * ('dashboard', 'metrics') gives min 0, max 1, itemMin 2 and itemMax 4; ('form', 'hero') throws,
 * because a form lists only `fields`, `state` and `actions`. The result is the frozen entry of the
 * table itself, so copy it before changing anything.
 */
export function patternBlockSpec(pattern: string, block: string): PatternBlockSpec {
  // This check also narrows `pattern` from string to `PatternName`, without which the next line
  // could not index the table.
  if (!isNameOf(screenPatterns, pattern)) throw new Error(`未知页面 pattern: ${pattern}`)
  const spec = screenPatterns[pattern].blocks.find(({ id }) => id === block)
  if (!spec) throw new Error(`Pattern ${pattern} 不允许区块 ${block}`)
  return spec
}
