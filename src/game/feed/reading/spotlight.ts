/** Outlines an element for a moment, to show the reader where a jump has led. */
export function spotlight(thing: HTMLElement): void {
  const rim = { outline: 'var(--px-line-2) solid var(--px-art-focus)', outlineOffset: 'var(--px-line-2)' }
  thing.animate([rim, rim], 2400)
}
