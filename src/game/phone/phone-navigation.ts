import { computed, ref, watch } from 'vue'
import type { SmsThreadSummary } from '@/app/api/phone-records'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import type { CommsTab } from '@/game/navigation/view'
import type { LauncherId } from '@/ui-kit/registry/phone-apps'

/** Where on the phone the player is: in the ui store, and so in the address. */
export function useManagedNavigation() {
  const ui = useUiStore()
  return {
    app: computed(() => ui.phoneApp),
    commsTab: computed(() => ui.phoneCommsTab),
    threadId: computed(() => ui.phoneThreadId),
    openApp: (app: LauncherId): void => void ui.openScreen(`phone.${app}`),
    closeApp: (): void => void ui.closePhoneApp(),
    setCommsTab: (tab: CommsTab): void => void ui.setPhoneCommsTab(tab),
    openThread: (threadId: string): void => void ui.openScreen('phone.comms.thread', { threadId }),
    closeThread: (): void => void ui.navigateBack(),
  }
}

/** The same for a phone that stands by itself. */
export function useLocalNavigation(
  initialApp: LauncherId,
  threads: () => SmsThreadSummary[] | null | undefined,
): ReturnType<typeof useManagedNavigation> {
  const game = useGameStore()
  const [app, commsTab, threadId] = [ref(initialApp), ref<CommsTab>('sms'), ref<string | null>(null)]
  const closeThread = (): void => void (threadId.value = null)
  const hasLeftList = () => threads()?.every(({ thread_id }) => String(thread_id) !== threadId.value)
  watch(() => game.currentRoleId, closeThread)
  watch(
    () => threadId.value !== null && hasLeftList(),
    (isGone) => isGone && closeThread(),
  )
  return {
    app: computed(() => app.value),
    commsTab: computed(() => commsTab.value),
    threadId: computed(() => threadId.value),
    openApp: (id) => void (app.value = id),
    closeApp: () => void (app.value = 'home'),
    setCommsTab(tab) {
      commsTab.value = tab
      closeThread()
    },
    openThread: (id) => void (threadId.value = id),
    closeThread,
  }
}
