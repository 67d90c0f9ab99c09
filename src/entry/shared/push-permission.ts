import { onMounted, ref, type Ref } from 'vue'
import { pushPermissionState, supportsPush, type PushPermission } from '@/app/native/push'
import { reportError } from '@/app/telemetry/crash-reports'

/** Whether the phone lets us call the player back. Null outside the app, and when the phone does not tell. */
export function usePushPermission(): Readonly<Ref<PushPermission | null>> {
  const permission = ref<PushPermission | null>(null)
  onMounted(async () => {
    if (!supportsPush()) return
    try {
      permission.value = await pushPermissionState()
    } catch (error) {
      reportError(error, { stage: 'push_permission', errorClass: 'environment' })
    }
  })
  return permission
}
