import { computed } from 'vue'
import { useRoute } from 'vue-router'

const first = (value: string | null | undefined | (string | null)[]): string => [value].flat()[0] ?? ''

export function useGameAddress() {
  const route = useRoute()
  return {
    worldId: computed(() => first(route.params.worldId)),
    roleId: computed(() => first(route.query.role_id)),
  }
}
