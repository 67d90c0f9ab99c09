import { screenPatterns, type PatternName } from './screen-patterns'
import {
  chromeModes,
  isNameOf,
  navigationOwners,
  screenModifiers,
  screenShells,
  screenStateModels,
  scrollModes,
  shellDefaultChrome,
  type ChromeMode,
  type ModifierName,
  type NavigationOwner,
  type ScreenState,
  type ScrollMode,
  type ShellName,
  type StateModel,
} from './screen-words'

export interface ScreenSegment {
  readonly id: string
  readonly pattern: PatternName
}

/** Describes a player screen: how it is entered, laid out and scrolled, and the states it may be in. */
export interface ScreenContract {
  readonly id: string // such as `phone.comms.thread`
  readonly label: string // for developers
  readonly area: string // the group of screens that it belongs to, such as "city knowledge"; for developers
  readonly shell: ShellName
  readonly pattern: PatternName // of the whole screen; a segment has its own
  /**
   * Ids of the screens that lead to this screen. "game:any-surface" stands for every main screen of the game.
   * "route:return-target" stands for the screen that the player wanted to open, and that opens after this screen.
   */
  readonly parents: readonly string[]
  readonly navigationOwner: NavigationOwner
  readonly scrollOwner: string // the region that scrolls, such as "the page body"; for developers
  readonly modifiers: readonly ModifierName[]
  readonly segments: readonly ScreenSegment[] // in the order of their tabs
  readonly chromeMode: ChromeMode
  readonly scrollMode: ScrollMode
  readonly stateModel: StateModel
  readonly states: readonly ScreenState[] // derived from `stateModel`
}

type Defaulted = 'parents' | 'modifiers' | 'segments' | 'chromeMode' | 'scrollMode' | 'stateModel'

export type ScreenEntry = Omit<ScreenContract, Defaulted | 'states'> & Partial<Pick<ScreenContract, Defaulted>>

/**
 * Builds one entry of the registry. Throws if the entry uses an unknown name, such as that of a pattern or a shell.
 * Then neither the registry nor the game can load.
 */
export function defineScreen(entry: ScreenEntry): ScreenContract {
  const {
    stateModel = 'static',
    scrollMode = 'screen',
    parents = [],
    modifiers = [],
    segments = [],
    shell,
    pattern,
  } = entry
  const chromeMode = entry.chromeMode || shellDefaultChrome[shell]

  mustKnow(chromeModes, chromeMode, 'chromeMode')
  mustKnow(screenShells, shell, 'shell')
  mustKnow(screenPatterns, pattern, 'pattern')
  mustKnow(navigationOwners, entry.navigationOwner, 'navigationOwner')
  mustKnow(screenStateModels, stateModel, 'stateModel')
  mustKnow(scrollModes, scrollMode, 'scrollMode')
  for (const modifier of modifiers) mustKnow(screenModifiers, modifier, 'modifier')
  for (const segment of segments)
    if (!segment.id || !isNameOf(screenPatterns, segment.pattern))
      throw new Error(`页面分段缺少有效 pattern: ${entry.id}`)

  return Object.freeze({
    ...entry,
    parents: Object.freeze([...parents]),
    modifiers: Object.freeze([...modifiers]),
    segments: Object.freeze(segments.map((segment) => Object.freeze({ ...segment }))),
    chromeMode,
    scrollMode,
    stateModel,
    states: screenStateModels[stateModel],
  })
}

function mustKnow(table: object, name: string, field: string): void {
  if (!isNameOf(table, name)) throw new Error(`未知页面 ${field}: ${name}`)
}
