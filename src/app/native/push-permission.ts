import type { PushNotificationsPlugin } from '@capacitor/push-notifications'
import { onMounted, onUnmounted, ref, type Ref } from 'vue'
import { trackEvent } from '@/app/telemetry/analytics'
import { reportError } from '@/app/telemetry/crash-reports'
import { shellPlugin } from '@/app/waiting/shell-calls'
import { onAppStateChange, platformName, refuseOnWeb } from './shell'

export type PushPermission = 'granted' | 'denied' | 'prompt'

export const PushNotifications = shellPlugin<PushNotificationsPlugin>('PushNotifications', {
  waitsFor: { requestPermissions: 'a person' },
})

const PERMISSION_ASKED = 'push_permission_asked'

export const supportsPush = (): boolean => platformName() === 'ios'

const permissionOf = ({ receive }: { receive: string }): PushPermission =>
  receive === 'granted' || receive === 'denied' ? receive : 'prompt'

export async function pushPermissionState(): Promise<PushPermission> {
  refuseOnWeb('pushPermissionState')
  return permissionOf(await PushNotifications.checkPermissions())
}

export async function ensurePushRegistration(): Promise<PushPermission> {
  refuseOnWeb('ensurePushRegistration')
  let state = await pushPermissionState()
  if (state === 'prompt' && !localStorage.getItem(PERMISSION_ASKED)) {
    localStorage.setItem(PERMISSION_ASKED, '1')
    state = permissionOf(await PushNotifications.requestPermissions())
    trackEvent('app.push_permission_answered', { state })
  }
  if (state === 'granted') await PushNotifications.register()
  return state
}

/** Whether the app may send notifications. Null if push isn't supported, and until the phone has answered. */
export function usePushPermission(): Readonly<Ref<PushPermission | null>> {
  const permission = ref<PushPermission | null>(null)
  let looks = 0
  async function look(): Promise<void> {
    const mine = ++looks
    try {
      const state = await pushPermissionState()
      if (mine === looks) permission.value = state
    } catch (error) {
      reportError(error, { stage: 'push_permission', errorClass: 'environment' })
    }
  }
  if (supportsPush()) {
    onMounted(look)
    const returns = onAppStateChange((isActive) => isActive && void look()) // the permission may have changed
    onUnmounted(async () => (await returns)?.remove())
  }
  return permission
}
