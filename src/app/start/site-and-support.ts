/** The web site, support address and artist. The default addresses are placeholders: see docs/deployment.md. */
const site = (import.meta.env.VITE_SITE_ORIGIN || 'https://dalmora.example').replace(/\/+$/, '')

export type SitePage = 'privacy' | 'terms' | 'support'

export const siteHome = (locale: string): string => `${site}/${locale}/`
export const sitePage = (page: SitePage): string => `${site}/${page}`
export const ANDROID_DOWNLOAD = `${site.replace(/^https?:\/\//, '')}/android` // no `https://`: players type it by hand

export const SUPPORT_EMAIL: string = import.meta.env.VITE_SUPPORT_EMAIL || 'support@dalmora.example'
export const ARTIST = { name: import.meta.env.VITE_ARTIST || '', page: `${site}/art` }
