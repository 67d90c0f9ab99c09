import { writeBootScreen } from './boot-elements'

const TEXTS = {
  zh: { title: '暂时无法进入', hint: '游戏没有加载完成，请检查网络后重新加载。', reload: '重新加载' },
  en: {
    title: 'Unable to start',
    hint: 'The game did not finish loading. Check your connection, then reload.',
    reload: 'Reload',
  },
}

/** The client itself, catalogue included, may be what failed to load, so these texts stay apart from it. */
export function showStartFailure(): void {
  const language = localStorage.getItem('kqr.player-locale') ?? navigator.language
  const { title, hint, reload } = TEXTS[language.startsWith('zh') ? 'zh' : 'en']
  writeBootScreen({ title, hint, alert: true, button: { text: reload, press: () => location.reload() } })
}
