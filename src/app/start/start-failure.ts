import { renewCachedPage } from '@/app/http/other-requests'
import { writeBootScreen } from './boot-screen'

const TEXTS = {
  zh: {
    title: '暂时无法进入',
    unloaded: '游戏没有加载完成，请检查网络后重新加载。',
    noStorage: '请允许 Cookie 和浏览器存储，然后重新加载。',
    reload: '重新加载',
  },
  en: {
    title: 'Unable to start',
    unloaded: 'The game did not finish loading. Check your connection, then reload.',
    noStorage: 'Allow cookies and browser storage for this site, then reload.',
    reload: 'Reload',
  },
}

const reloadPage = () => location.reload()

/** Says on the boot screen that the start has failed. Has its own texts: the message catalogue may not have loaded. */
export function showStartFailure(): void {
  const storage = pageStorage()
  const language = storage?.getItem('kqr.player-locale') ?? navigator.language
  const { title, unloaded, noStorage, reload } = TEXTS[language.startsWith('zh') ? 'zh' : 'en']
  const button = {
    text: reload,
    press: () => void renewCachedPage().then(reloadPage, reloadPage), // the cached page may name files that are gone
  }
  writeBootScreen({ title, hint: storage ? unloaded : noStorage, alert: true, button })
}

/** Returns null in a browser that blocks cookies, where even reading `localStorage` throws. */
function pageStorage(): Storage | null {
  try {
    return localStorage
  } catch {
    return null
  }
}
