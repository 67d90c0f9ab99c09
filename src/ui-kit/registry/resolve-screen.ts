import type { ScreenContract, ScreenSegment } from './screen-contract'
import type { PatternName } from './screen-patterns'
import { findScreen } from './screens'

/** The contract of the screen that a `ScreenShell` shows right now, and the open segment if the screen has tabs. */
export interface ResolvedScreenContract extends Pick<
  ScreenContract,
  'shell' | 'chromeMode' | 'scrollMode' | 'scrollOwner' | 'states'
> {
  readonly screen: ScreenContract
  readonly screenId: string
  readonly segment?: ScreenSegment
  readonly segmentId?: string
  readonly pattern: PatternName // of the segment if there is one, else of the screen
}

/** Returns a screen's contract. `allowed` lists the screens that the container may show; an empty list allows all. */
export function resolveScreenContract(
  screenId: string,
  segmentId?: string,
  allowed: readonly string[] = [],
): ResolvedScreenContract {
  const repeated = allowed.filter((id, index) => allowed.indexOf(id) < index)
  if (repeated.length) throw new Error(`动态屏幕允许集合存在重复 ID: ${repeated.join(', ')}`)
  const unknown = allowed.find((id) => !findScreen(id))
  if (unknown !== undefined) throw new Error(`动态屏幕允许集合包含未知屏幕: ${unknown}`)
  if (allowed.length && !allowed.includes(screenId))
    throw new Error(`动态屏幕 ${screenId} 不在允许集合: ${allowed.join(', ')}`)

  const screen = findScreen(screenId)
  if (!screen) throw new Error(`未知玩家屏幕: ${screenId}`)
  const segmented = screen.modifiers.includes('segmented')
  if (segmented && !segmentId) throw new Error(`分段屏幕必须声明当前 segment: ${screenId}`)
  if (!segmented && segmentId) throw new Error(`非分段屏幕不允许 segment: ${screenId}.${segmentId}`)
  const segment = segmentId ? screen.segments.find(({ id }) => id === segmentId) : undefined
  if (segmentId && !segment) throw new Error(`未知屏幕分段: ${screenId}.${segmentId}`)

  const { shell, chromeMode, scrollMode, scrollOwner, states } = screen
  return Object.freeze({
    screen,
    screenId,
    segment,
    segmentId: segmentId || undefined,
    shell,
    pattern: segment?.pattern ?? screen.pattern,
    chromeMode,
    scrollMode,
    scrollOwner,
    states,
  })
}
