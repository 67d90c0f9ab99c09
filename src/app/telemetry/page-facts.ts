import { isNativeApp, platformName } from '@/app/native/shell'

/** A setting from the page's meta tags, which the server writes, or else the built-in value; null without both. */
export const pageSetting = (name: string, builtIn?: string): string | null =>
  document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content.trim() || builtIn || null

/** Returns `web`, `ios-native` or `android-native`. */
export const clientPlatform = (): string => (isNativeApp() ? `${platformName()}-native` : 'web')
