/** Outlines an element for a moment, so that the reader sees which entry the page has scrolled to. */
export function spotlight(thing: HTMLElement): void {
  const rim = { outline: 'var(--px-line-2) solid var(--px-art-focus)', outlineOffset: 'var(--px-line-2)' }
  thing.animate([rim, rim], 2400)
}
