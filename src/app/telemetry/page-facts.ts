import { isNativeApp, platformName } from '@/app/native/shell'

/** Reads a setting that the deployment has added to the page's meta tags. `builtIn` is the build's default. */
export const pageSetting = (name: string, builtIn?: string): string | null =>
  document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content.trim() || builtIn || null

export const clientPlatform = (): string => (isNativeApp() ? `${platformName()}-native` : 'web')
