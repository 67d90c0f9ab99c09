import { computed, shallowRef, watch } from 'vue'
import { getPackage } from '@/app/api/game-state'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import type { ViewerPackage } from '../../world/records'

const RETRY_DELAYS = [2000, 5000, 10_000]

interface PackageRefreshOptions {
  getRoleId(): string | null
  announcedDigest(): string | null // of the possessions that the backend holds
  heldDigest(): string | null
  land(owned: ViewerPackage): void
}

/** Keeps the resident's possessions in step with those that the backend speaks of. */
export function createPackageRefresh({ getRoleId, announcedDigest, heldDigest, land }: PackageRefreshOptions) {
  /** Of the possessions to fetch: null when we hold those that the backend does. */
  const packageRefreshDigest = computed(() => {
    const digest = announcedDigest()
    return digest && digest !== heldDigest() ? digest : null
  })
  const packageRefreshError = shallowRef<string | null>(null)
  let generation = 0 // only the latest request lands
  let retryTimer: ReturnType<typeof setTimeout> | undefined

  function stop(): void {
    generation += 1
    clearTimeout(retryTimer)
    packageRefreshError.value = null
  }

  async function refresh(attempt = 0): Promise<void> {
    const roleId = getRoleId()
    if (!roleId) return
    clearTimeout(retryTimer)
    generation += 1
    const mine = generation
    try {
      const owned = await getPackage(roleId, heldDigest())
      if (mine !== generation || roleId !== getRoleId()) return
      if (owned && !owned.package?.items) throw new Error('物品响应缺少 package')
      packageRefreshError.value = null
      if (owned) land(owned)
    } catch (error) {
      if (mine !== generation) return
      const delay = RETRY_DELAYS[attempt]
      if (delay !== undefined) retryTimer = setTimeout(refresh, delay, attempt + 1)
      else packageRefreshError.value = actionErrorText(error, translate('chrome.api.load_package'))
    }
  }

  watch(packageRefreshDigest, (digest) => {
    if (digest) void refresh()
    else stop()
  })

  return {
    packageRefreshDigest,
    packageRefreshError,
    async retryPackageRefresh(): Promise<void> {
      if (packageRefreshDigest.value) await refresh()
    },
    stop,
  }
}
