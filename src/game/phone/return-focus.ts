/** After going back, the keyboard carries on from what opened the page, unless the player has put it elsewhere. */
export function returnFocus(opener: HTMLElement | undefined): void {
  const focused = document.activeElement
  if (!opener || !focused) return
  // It fell to something around the opener, or is still on the way back in the header.
  if (focused.contains(opener) || focused.closest('.surface-header')) opener.focus({ preventScroll: true })
}

/** The same for the control that has the page's id in `data-opens`. */
export const focusOpener = (id: string): void =>
  returnFocus([...document.querySelectorAll<HTMLElement>('[data-opens]')].find(({ dataset }) => dataset.opens === id))
