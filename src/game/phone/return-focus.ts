/** After going back, the keyboard carries on from what opened the page: the control that has its id in `data-opens`. */
export function focusOpener(id: string): void {
  const openers = [...document.querySelectorAll<HTMLElement>('[data-opens]')]
  const opener = openers.find(({ dataset }) => dataset.opens === id)
  // Only if the focus fell to something around it: the player may have put it elsewhere.
  if (opener && document.activeElement?.contains(opener)) opener.focus({ preventScroll: true })
}
