/** These hands are quicker than any player, but wait while something else would take their press. */
export function letHandsWait(): void {
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = '.px-press-cover { pointer-events: auto !important }'
    document.head.append(style)
  })
}
