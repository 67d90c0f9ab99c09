/** The attributes of a table row that opens something, by click or Enter. Links and buttons in the row still work. */
export const openableRow = (open: () => unknown) => ({
  class: 'opens',
  tabindex: 0,
  onClick(event: MouseEvent): void {
    if (!(event.target instanceof Element && event.target.closest('a, button, input, select, summary'))) open()
  },
  onKeydown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || event.target !== event.currentTarget) return
    event.preventDefault() // otherwise the same key press would activate the opened drawer's close button
    open()
  },
})
