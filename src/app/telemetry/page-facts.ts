import { isNativeApp, platformName } from '@/app/native/shell'

/** What the server wrote into the page's head, or else what was built in; null when neither says anything. */
export const pageSetting = (name: string, builtIn?: string): string | null =>
  document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content.trim() || builtIn || null

/** web, ios-native or android-native */
export const clientPlatform = (): string => (isNativeApp() ? `${platformName()}-native` : 'web')
