/** What the server that delivers the page writes into it. */
export interface PageSettings {
  locale: 'zh' | 'en'
  guests: boolean
  release?: string
  bundleId?: string
}

export function writePage(html: string, { locale, guests, release, bundleId }: PageSettings): string {
  const metas = {
    'app-locale': locale,
    'guest-mode-enabled': String(guests),
    'app-release': release,
    'app-bundle-id': bundleId,
  }
  const tags = Object.entries(metas)
    .filter(([, content]) => content !== undefined)
    .map(([name, content]) => `    <meta name="${name}" content="${content}" />\n`)
  return html.replace('  </head>', `${tags.join('')}  </head>`)
}

export const pageSettings = (): PageSettings => ({
  locale: process.env.APP_LOCALE === 'zh' ? 'zh' : 'en',
  guests: process.env.GUESTS !== 'false',
})
