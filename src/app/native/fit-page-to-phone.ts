import { SystemBars, SystemBarsStyle } from '@capacitor/core'
import { App, isNativeApp, type Platform, platformName, rememberNativeBuild } from '@/app/native/shell'
import { shellPlugin, withLimits } from '@/app/waiting/shell-calls'

const StatusBar = shellPlugin<{ setStyle(options: { style: 'DARK' }): Promise<void> }>('StatusBar')

/** Call this before the first API request: in the native app, it would fail without the build number read here. */
export async function initNativeApp(): Promise<void> {
  if (!isNativeApp()) return
  const platform = platformName()
  if (platform === 'android') document.documentElement.dataset.nativePlatform = platform
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (!viewport) throw new Error('index.html 缺少 viewport meta')
  viewport.content = 'width=device-width, initial-scale=1.0, maximum-scale=1.0, viewport-fit=cover'
  const { build } = await App.getInfo()
  if (!build) throw new Error('App.getInfo 没有返回 build 号，原生工程缺少 build 号')
  rememberNativeBuild(build)
  void darkenSystemBars(platform).catch((error: unknown) => console.error('[native] 系统栏样式', error))
}

const darkenSystemBars = (platform: Platform): Promise<void> =>
  platform === 'android'
    ? withLimits(() => SystemBars).setStyle({ style: SystemBarsStyle.Dark })
    : StatusBar.setStyle({ style: 'DARK' })
