const SLIDE_PX = 10 // a hand may slide this far while it clicks

let pressedAt = { x: 0, y: 0 }

/** The attributes of a table row that opens something, by click or Enter. Links and buttons in the row still work. */
export const openableRow = (open: () => unknown) => ({
  class: 'opens',
  tabindex: 0,
  // A right click must keep the selected text: its menu offers to copy it.
  onMousedown({ button, clientX: x, clientY: y }: MouseEvent): void {
    if (button !== 0) return
    getSelection()?.removeAllRanges()
    pressedAt = { x, y }
  },
  onClick(event: MouseEvent): void {
    const slide = Math.hypot(event.clientX - pressedAt.x, event.clientY - pressedAt.y)
    if (slide > SLIDE_PX && getSelection()?.isCollapsed === false) return // the operator has selected text
    if (!(event.target instanceof Element && event.target.closest('a, button, input, select, summary'))) open()
  },
  onKeydown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || event.target !== event.currentTarget) return
    event.preventDefault() // otherwise the same key press would activate the opened drawer's close button
    open()
  },
})
