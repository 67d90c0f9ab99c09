import { distanceToBottom } from './follow-latest'

const AT_BOTTOM = 16 // pixels from the bottom that still count as the bottom
const ROWS_HELD = 4 // several, because the first row in view may be removed from the list

/** A row's position. The upper edge would move when an earlier message is added and the sender's name disappears. */
const lowerEdge = (row: HTMLElement): number => row.offsetTop + row.offsetHeight

/**
 * Remembers the reader's place in a conversation: its end, or else the rows in view. `box` scrolls, and is the rows'
 * offset parent. Call `restore` when the rows or the size of `box` have changed, also after `box` was hidden.
 */
export function createMessagePlace(box: HTMLElement, rows: () => HTMLElement[]) {
  let held: { row: HTMLElement; edge: number }[] | 'end' = 'end'
  let seenTop = box.scrollTop

  function restore(): void {
    if (!box.clientHeight) return
    const anchor = held === 'end' ? null : held.find(({ row }) => row.isConnected)
    const top = held === 'end' ? box.scrollHeight : anchor ? lowerEdge(anchor.row) - anchor.edge : 0
    if (Math.abs(top - box.scrollTop) >= 1) box.scrollTop = top // a needless write would stop a touch scroll
    seenTop = box.scrollTop
    if (held !== 'end') holdRows()
  }

  function holdRows(): void {
    held = rows()
      .filter((row) => lowerEdge(row) > seenTop)
      .slice(0, ROWS_HELD)
      .map((row) => ({ row, edge: lowerEdge(row) - seenTop }))
  }

  return {
    restore,
    /** Saves the place after the reader has scrolled, but not when the list grows or a phone's keyboard opens. */
    savePlace(): void {
      if (!box.clientHeight || box.scrollTop === seenTop) return
      seenTop = box.scrollTop
      if (distanceToBottom(box) <= AT_BOTTOM) held = 'end'
      else holdRows()
    },
    toEnd(): void {
      held = 'end'
      restore()
    },
  }
}
