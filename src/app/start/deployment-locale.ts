import { isNativeApp, nativeServer } from '@/app/native/shell'

/** The locale of the deployment that delivered the page. A player's own locale can differ. */
export function deploymentLocale(): 'zh' | 'en' {
  if (isNativeApp()) return nativeServer().locale
  const content = document.querySelector<HTMLMetaElement>('meta[name=app-locale]')?.content
  if (content === undefined) throw new Error('生产页面缺少 app-locale meta，API 没有改写 index.html')
  const locale = content.trim().toLowerCase()
  if (locale !== 'zh' && locale !== 'en') throw new Error(`app-locale meta 只支持 zh/en，实际为 ${content}`)
  return locale
}
