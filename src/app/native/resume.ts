import { sendPendingLogout } from '@/app/session/session'
import { isNativeApp, onAppStateChange } from './shell'

const deliverLogout = () =>
  void sendPendingLogout().catch((error: unknown) => console.warn('[auth] 补送退出登录失败', error))

export async function installNativeResume(): Promise<void> {
  if (!isNativeApp()) return
  await onAppStateChange((isActive) => {
    if (!isActive) return
    deliverLogout()
    document.dispatchEvent(new Event('account:refresh-language'))
  })
  deliverLogout()
}
