import { computed } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import type { PhoneAppEntry } from '@/game/core/stores/game-config'
import { useGameStore } from '@/game/core/stores/game-store'
import { filterAppsByFootprint, PHONE_APP_IDS, type PhoneAppId } from '@/ui-kit/registry/phone-apps'

/** Returns the apps in the config. Throws unless they are exactly this client's apps, in the same order. */
export function checkedPhoneApps(entries: PhoneAppEntry[] | undefined): (PhoneAppEntry & { id: PhoneAppId })[] {
  if (!Array.isArray(entries)) throw new Error('配置缺少 phone_apps')
  const known = PHONE_APP_IDS.flatMap((id, index) => (entries[index]?.id === id ? { ...entries[index], id } : []))
  if (known.length !== PHONE_APP_IDS.length || entries.length !== known.length)
    throw new Error(`phone_apps 顺序或成员不匹配: ${entries.map(({ id }) => id).join(',')}`)
  return known
}

/** Some apps are locked at first. For example, singing for the first time unlocks the singer app. */
export function usePhoneApps() {
  const [game, config] = [useGameStore(), useConfigStore()]
  const entries = computed(() => checkedPhoneApps(config.config?.phone_apps))
  const unlocked = computed(() =>
    filterAppsByFootprint(entries.value, game.role?.gameplay_footprints ?? {}).map(({ id }) => id),
  )
  return { entries, unlocked }
}
