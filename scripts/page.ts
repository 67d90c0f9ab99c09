/** Settings that the server writes into the page when it delivers it. */
export interface PageSettings {
  locale: 'zh' | 'en'
  guests: boolean
  pace?: number // game seconds per real second, if it isn't the default
  release?: string
  bundleId?: string
  crashEndpoint?: string
  analyticsKey?: string
  analyticsHost?: string
}

const WORDS = {
  zh: { title: 'Dalmora', description: '一座没有你也照常生活的小城。跟随其中一位居民。' },
  en: { title: 'Dalmora', description: 'A small city that goes on without you. Follow one of its residents.' },
}

const escaped = (text: string) => text.replace(/[&"<>]/g, (sign) => `&#${sign.charCodeAt(0)};`)

export function writePage(html: string, settings: PageSettings): string {
  const { title, description } = WORDS[settings.locale]
  const metas = {
    'app-locale': settings.locale,
    'guest-mode-enabled': String(settings.guests),
    'game-pace': settings.pace?.toString(),
    'app-release': settings.release,
    'app-bundle-id': settings.bundleId,
    'crash-endpoint': settings.crashEndpoint,
    'analytics-key': settings.analyticsKey,
    'analytics-host': settings.analyticsHost,
  }
  const tags = Object.entries(metas)
    .filter(([, content]) => content !== undefined)
    .map(([name, content]) => `    <meta name="${name}" content="${escaped(content!)}" />\n`)
  return html
    .replace(/<title>.*?<\/title>/, `<title>${title}</title>`)
    .replace(/(<meta (?:name|property)="(?:og:)?title" content=")[^"]*/g, `$1${title}`)
    .replace(/(<meta (?:name|property)="(?:og:)?description" content=")[^"]*/g, `$1${description}`)
    .replace('  </head>', `${tags.join('')}  </head>`)
}

export const pageSettings = (): PageSettings => ({
  locale: process.env.APP_LOCALE === 'zh' ? 'zh' : 'en',
  guests: process.env.GUESTS !== 'false',
})
