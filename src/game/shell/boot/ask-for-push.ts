import { onMounted } from 'vue'
import { ensurePushRegistration, supportsPush } from '@/app/native/push-permission'

/** The player is asked whether the phone may notify them when they enter the game, not before. */
export function askForPush(): void {
  onMounted(() => {
    if (supportsPush()) ensurePushRegistration().catch((error) => console.error('[push]', error))
  })
}
