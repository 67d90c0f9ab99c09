/** Shows the reader which of the things in view they were taken to: a rim that stays a while and goes out. */
export function spotlight(thing: HTMLElement): void {
  const rim = { outline: 'var(--px-line-2) solid var(--px-art-focus)', outlineOffset: 'var(--px-line-2)' }
  thing.animate([rim, rim], 2400)
}
