import { isNativeApp } from '@/app/native/shell'
import { writeBootScreen } from './boot-elements'

const TEXTS: Partial<Record<string, { title: string; hint: string }>> = {
  zh: { title: '请更新浏览器', hint: '当前浏览器版本过旧，请更新后重新打开Dalmora。' },
  en: {
    title: 'Please update your browser',
    hint: 'Your browser is too old to run Dalmora. Update it, then open this page again.',
  },
}

/** False when the browser lacks what the client relies on; the boot screen then says so. */
export function checkBrowserSupport(): boolean {
  if ('hasOwn' in Object && 'at' in Array.prototype) return true
  const locale = isNativeApp() ? 'en' : document.querySelector<HTMLMetaElement>('meta[name=app-locale]')?.content
  const texts = TEXTS[locale ?? '']
  if (!texts) throw new Error('Browser support screen requires deployment locale')
  writeBootScreen({ ...texts, alert: true })
  return false
}
