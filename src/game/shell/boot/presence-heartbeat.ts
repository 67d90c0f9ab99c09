/** Tells the backend every minute that a guest is still watching. If its player stays away, a resident goes offline. */
import { onMounted, onUnmounted, type Ref, shallowRef, watch } from 'vue'
import { reportGuestPresence } from '@/app/api/auth'
import { isGuest } from '@/app/session/session'
import { useGameStore } from '@/game/core/stores/game-store'
import { useGameAddress } from './game-address'

interface PresenceOptions {
  roleId(): string | null // if null, nothing is sent
  /** An answer without `success` also counts as a success: the local city's answer is empty. */
  send(roleId: string, signal: AbortSignal): Promise<{ success?: boolean } | null>
  onTrouble(isTroubled: boolean): void
}

const INTERVAL_MS = 60_000
const FIRST_RETRY_MS = 5000
const TROUBLE_AFTER_MS = 30_000

export function usePresenceHeartbeat({ roleId, send, onTrouble }: PresenceOptions) {
  let started = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let inFlight: AbortController | null = null
  let lastRoleId: string | null = null
  let failing: { since: number; times: number } | null = null

  function reset(): void {
    clearTimeout(timer)
    inFlight?.abort()
    inFlight = null
    failing = null
    onTrouble(false)
  }

  async function refresh(): Promise<void> {
    if (!started) return
    const id = roleId()
    const isWatching = id !== null && document.visibilityState === 'visible'
    if (id !== lastRoleId || !isWatching) reset()
    lastRoleId = id
    if (!isWatching || inFlight) return

    clearTimeout(timer)
    const request = (inFlight = new AbortController())
    const isConfirmed = await send(id, request.signal).then(
      (reply) => reply?.success !== false,
      () => false,
    )
    if (request !== inFlight) return
    inFlight = null
    failing = isConfirmed ? null : { since: failing?.since ?? Date.now(), times: (failing?.times ?? 0) + 1 }
    onTrouble(failing !== null && Date.now() - failing.since >= TROUBLE_AFTER_MS)
    timer = setTimeout(
      refresh,
      failing ? Math.min(INTERVAL_MS, FIRST_RETRY_MS * 2 ** (failing.times - 1)) : INTERVAL_MS,
    )
  }

  return {
    refresh,
    start(): void {
      if (started) return
      started = true
      window.addEventListener('online', refresh)
      document.addEventListener('visibilitychange', refresh)
      void refresh()
    },
    stop(): void {
      started = false
      window.removeEventListener('online', refresh)
      document.removeEventListener('visibilitychange', refresh)
      reset()
    },
  }
}

/** Reports a guest's presence to the backend. The returned ref is true after half a minute of failed reports. */
export function useGuestPresence(boot: { initialized: boolean; error: string | null }): Readonly<Ref<boolean>> {
  const game = useGameStore()
  const { roleId } = useGameAddress()
  const isTroubled = shallowRef(false)
  const watchingGuest = () => (boot.initialized && !boot.error && game.canOperate && isGuest() ? roleId.value : null)
  const heartbeat = usePresenceHeartbeat({
    roleId: watchingGuest,
    send: reportGuestPresence,
    onTrouble: (isNow) => (isTroubled.value = isNow),
  })
  watch(watchingGuest, heartbeat.refresh)
  onMounted(heartbeat.start)
  onUnmounted(heartbeat.stop)
  return isTroubled
}
