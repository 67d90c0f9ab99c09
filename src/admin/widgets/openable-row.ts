/** The attributes of a table row that opens something, by click or Enter. Links and buttons in the row still work. */
export const openableRow = (open: () => unknown) => ({
  class: 'opens',
  tabindex: 0,
  // A right click must keep the marking: its menu offers to copy the text.
  onMousedown: ({ button }: MouseEvent) => button || getSelection()?.removeAllRanges(),
  onClick(event: MouseEvent): void {
    // The operator has marked a text. A single letter doesn't count, because a click that slides a little marks one.
    if (String(getSelection()).length > 1) return
    if (!(event.target instanceof Element && event.target.closest('a, button, input, select, summary'))) open()
  },
  onKeydown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || event.target !== event.currentTarget) return
    event.preventDefault() // otherwise the same key press would activate the opened drawer's close button
    open()
  },
})
