import { computed, watch } from 'vue'
import { getPackage } from '@/app/api/game-state'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import type { ViewerPackage } from '../../world/records'
import { createLatestLoad } from '../latest-load'

interface PackageRefreshOptions {
  getRoleId(): string | null
  announcedDigest(): string | null // digest of the possessions in the backend
  heldDigest(): string | null
  land(owned: ViewerPackage): void
}

/** Fetches the resident's possessions whenever the backend announces that they have changed. */
export function createPossessions({ getRoleId, announcedDigest, heldDigest, land }: PackageRefreshOptions) {
  const packageRefreshDigest = computed(() => {
    const digest = announcedDigest()
    return digest && digest !== heldDigest() ? digest : null
  })
  const { lastingError, load, reset } = createLatestLoad()

  function refresh(): Promise<boolean> {
    return load(
      async () => {
        const roleId = getRoleId()
        return roleId && getPackage(roleId, heldDigest())
      },
      (owned) => {
        if (!owned) return
        if (!owned.package?.items) throw new Error('物品响应缺少 package')
        land(owned)
      },
    )
  }
  watch(packageRefreshDigest, (digest) => (digest ? refresh() : reset()))

  return {
    packageRefreshDigest,
    packageRefreshError: computed(() =>
      lastingError.value ? actionErrorText(lastingError.value, translate('chrome.api.load_package')) : null,
    ),
    async retryPackageRefresh(): Promise<void> {
      if (packageRefreshDigest.value) await refresh()
    },
    stop: reset,
  }
}
