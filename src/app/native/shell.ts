/** Whether the client runs in a browser or in the phone app, and the phone app's server and build number. */
import type { AppPlugin } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { shellPlugin } from '@/app/waiting/shell-calls'

export type Platform = 'ios' | 'android' | 'web'

interface NativeServer {
  id: 'en'
  origin: string
  locale: 'en'
}

export interface Subscription {
  remove(): Promise<void>
}

export const App = shellPlugin<AppPlugin>('App')

let buildNumber: string | null = null

export const isNativeApp = (): boolean => Capacitor.isNativePlatform()

export function platformName(): Platform {
  const name = Capacitor.getPlatform()
  return name === 'ios' || name === 'android' ? name : 'web'
}

/** Calls back when the app comes to the foreground or leaves it. Does nothing on the web, which has events for this. */
export const onAppStateChange = (callback: (isActive: boolean) => void): Promise<Subscription> | null =>
  isNativeApp() ? App.addListener('appStateChange', ({ isActive }) => callback(isActive)) : null

export function nativeServer(): NativeServer {
  refuseOnWeb('nativeServer')
  const origin = import.meta.env.VITE_SERVER_ORIGIN || 'https://play.dalmora.example'
  return { id: 'en', origin: origin.replace(/\/+$/, ''), locale: 'en' }
}

/** The game server's origin: empty on the web, where the page comes from that server itself. */
export const serverOrigin = (): string => (isNativeApp() ? nativeServer().origin : '')

export const absoluteUrl = (url: string): string =>
  url.startsWith('/') && !url.startsWith('//') ? serverOrigin() + url : url

export function rememberNativeBuild(build: string): void {
  buildNumber = build
}

function reportedBuild(): string {
  if (buildNumber === null) throw new Error('原生 App 尚未完成 initNativeApp，拿不到 build 号')
  return buildNumber
}

export function nativeBuildNumber(): number {
  refuseOnWeb('nativeBuildNumber')
  const build = reportedBuild()
  if (!/^0*[1-9]\d*$/.test(build)) throw new Error(`原生 build 号必须是正整数，实际为 ${build}`)
  return Number(build)
}

export const nativeClientHeaders = (): Record<string, string> =>
  isNativeApp() ? { 'X-KQR-Client': `${platformName()}/${reportedBuild()}` } : {}

export function refuseOnWeb(operation: string): void {
  if (!isNativeApp()) throw new Error(`${operation} 只在原生 App 里可用`)
}
