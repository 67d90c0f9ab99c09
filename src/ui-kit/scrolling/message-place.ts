import { distanceToBottom } from './follow-latest'

const AT_BOTTOM = 16 // pixels
const ROWS_HELD = 4 // the first in view may leave the list

/** By its lower edge: a row loses its sender's name when an earlier one of the same sender comes above it. */
const lowerEdge = (row: HTMLElement): number => row.offsetTop + row.offsetHeight

/**
 * The reader's place in a conversation: its end, or else the rows in view. `box` scrolls, and is the rows' offset
 * parent. A box that is hidden is neither measured nor moved; it is put right when it shows again.
 */
export function createMessagePlace(box: HTMLElement, rows: () => HTMLElement[]) {
  let held: { row: HTMLElement; edge: number }[] | 'end' = 'end'
  let seenTop = box.scrollTop

  function restore(): void {
    if (!box.clientHeight) return
    const anchor = held === 'end' ? null : held.find(({ row }) => row.isConnected)
    const top = held === 'end' ? box.scrollHeight : anchor ? lowerEdge(anchor.row) - anchor.edge : 0
    if (Math.abs(top - box.scrollTop) >= 1) box.scrollTop = top // a needless write would end a finger's fling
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
    /** Only the reader's own scrolling changes the place: not a list that grows, nor a keyboard that comes up. */
    note(): void {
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
