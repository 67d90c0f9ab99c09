import { isLocale, type Locale } from '@/app/messages/catalogue'

/** The answer that signs a player in or renews the session. */
export interface SessionGrant {
  access_token: string
  refresh_token?: string // for the native shell; a browser gets a cookie
  user_id: number
  is_admin: boolean
  is_guest: boolean
  locale: Locale
}

/** Called before any part of the grant is stored, so that an incomplete grant can't replace a working session. */
export function checkGrant(grant: SessionGrant, native: boolean): void {
  const { access_token, refresh_token, user_id, locale } = grant ?? {}
  if (native && !refresh_token) throw new Error('原生 App 的会话响应缺少 refresh_token')
  if (!access_token || typeof access_token !== 'string') throw new Error('会话响应缺少 access_token')
  if (!Number.isInteger(user_id)) throw new Error('会话响应缺少 user_id')
  if (!isLocale(locale)) throw new Error(`Unsupported player locale: ${String(locale)}`)
}
