/** Push notifications of the iOS app: registering the phone, the badge, and where a tapped notification leads. */
import type { BadgePlugin } from '@capawesome/capacitor-badge'
import type { Router } from 'vue-router'
import { markPushOpened, registerPushDevice } from '@/app/api/push'
import { getAccessToken } from '@/app/session/session'
import { trackEvent } from '@/app/telemetry/analytics'
import { errorText } from '@/app/telemetry/error-for-logs'
import { shellPlugin } from '@/app/waiting/shell-calls'
import { landingPath, landingText } from './deep-links'
import { PushNotifications, pushPermissionState, supportsPush } from './push-permission'
import { PUSH_DEVICE_TOKEN, readPushDeviceToken } from './secure-storage'
import { nativeBuildNumber, onAppStateChange } from './shell'

const Badge = shellPlugin<BadgePlugin>('Badge')
const Haptics = shellPlugin<{ notification(options: { type: 'SUCCESS' }): Promise<void> }>('Haptics')

let hasToken = false // the push service has delivered a token since the page loaded
let isRegistered = false // the backend knows this token

export async function installPushListeners(router: Router): Promise<void> {
  if (!supportsPush()) return
  await PushNotifications.addListener('registration', async ({ value: token }) => {
    hasToken = true
    isRegistered = false
    localStorage.setItem(PUSH_DEVICE_TOKEN, token)
    await registerDevice(token)
    await removeDelivered()
  })
  await PushNotifications.addListener('registrationError', ({ error }) => {
    console.warn(`[push] APNs 注册失败：${error}`)
    trackEvent('app.push_registration_failed', { message: error })
  })
  await PushNotifications.addListener('pushNotificationReceived', () =>
    Haptics.notification({ type: 'SUCCESS' }).catch(logAs('震动失败')),
  )
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => {
    const data: { landing_path?: unknown } | null = notification.data
    const path = landingPath(router, data?.landing_path)
    console.info(`[push] 点开推送，落地：${landingText(path)}`)
    trackEvent('app.push_opened', { has_landing: path !== null })
    if (path) void router.push(path)
    clearPushBadge().catch(logAs('角标清零失败'))
  })
  await onAppStateChange((isActive) => {
    if (isActive) void returnToForeground()
  })
  clearPushBadge().catch(logAs('角标清零失败')) // not awaited: the start must not wait for the backend
}

async function registerDevice(token: string): Promise<void> {
  try {
    await registerPushDevice(token, String(nativeBuildNumber()))
    isRegistered = true
  } catch (error) {
    logAs('设备登记失败')(error)
    trackEvent('app.push_device_register_failed', { message: errorText(error) })
  }
}

async function returnToForeground(): Promise<void> {
  // This fails if the backend doesn't know the phone yet. The next lines register it.
  await clearPushBadge().catch(logAs('回前台处理失败'))
  const token = readPushDeviceToken()
  if (hasToken && !isRegistered && token && getAccessToken()) await registerDevice(token)
}

/** Removes the badge and the notifications, and tells the backend to count from zero again. */
async function clearPushBadge(): Promise<void> {
  if (!supportsPush() || (await pushPermissionState()) !== 'granted') return
  await Badge.clear().catch(logAs('角标清零失败'))
  if (hasToken) await removeDelivered()
  const token = readPushDeviceToken()
  if (token && getAccessToken()) await markPushOpened(token)
}

const removeDelivered = (): Promise<void> =>
  PushNotifications.removeAllDeliveredNotifications().catch(logAs('清已送达通知失败'))

const logAs = (failure: string) => (error: unknown) => console.warn(`[push] ${failure}：${errorText(error)}`)
