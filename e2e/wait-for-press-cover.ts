/** Tests press faster than any player. This makes Playwright wait while a press cover (`press-cover.ts`) is there. */
export function waitForPressCover(): void {
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = '.px-press-cover { pointer-events: auto !important }'
    document.head.append(style)
  })
}
