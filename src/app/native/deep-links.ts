/** Links that open the app on a path of the game: `dalmora://open?path=/world/…`. */
import type { Router } from 'vue-router'
import { knownRedirect, sanitizeWorldPath } from '@/app/session/safe-redirect'
import { trackEvent } from '@/app/telemetry/analytics'
import { App, isNativeApp } from './shell'

const PREFIX = 'dalmora://open?'
/** The same link is ignored within this time, because the link that launched the app may also arrive as an event. */
const REPEAT_MS = 2000
// After a page reload, `getLaunchUrl` returns an old link: on Android the one that launched the app, on iOS the latest.
// These keys store the launch link and the latest link, so that neither is followed again.
const HANDLED_LAUNCH = 'native_launch_url_handled'
const HANDLED_EVENT = 'native_event_url_handled'

let last = { url: '', at: -Infinity }

/** The path in a push notification or a link. Null unless it leads to a screen below `/world/`. */
export const landingPath = (router: Router, value: unknown): string | null =>
  knownRedirect(router, sanitizeWorldPath(value))

export const landingText = (path: string | null): string => path ?? '(无合法路径，留在当前页)'

function openDeepLink(router: Router, url: string): void {
  const now = Date.now()
  if (url === last.url && now - last.at < REPEAT_MS) return
  last = { url, at: now }
  const [link = ''] = url.split('#')
  const query = link.startsWith(PREFIX) ? new URLSearchParams(link.slice(PREFIX.length)) : null
  const path = landingPath(router, query?.get('path'))
  // Don't log the query: other links that open the app may contain secret codes.
  console.info(`[deeplink] 打开：${url.split(/[?#]/)[0]} → ${landingText(path)}`)
  trackEvent('app.deep_link_opened', { has_landing: path !== null })
  if (path) void router.push(path)
}

export async function installDeepLinks(router: Router): Promise<void> {
  if (!isNativeApp()) return
  const open = (url: string, key: string) => {
    sessionStorage.setItem(key, url)
    openDeepLink(router, url)
  }
  await App.addListener('appUrlOpen', ({ url }) => open(url, HANDLED_EVENT))
  const url = (await App.getLaunchUrl())?.url
  const isHandled = [HANDLED_LAUNCH, HANDLED_EVENT].some((key) => sessionStorage.getItem(key) === url)
  if (url && !isHandled) open(url, HANDLED_LAUNCH)
}
