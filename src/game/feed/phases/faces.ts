/** The faces of speakers. The client receives only those in the viewer's scene, so it remembers every face. */
import { defineStore } from 'pinia'
import { shallowReactive, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { Appearance } from '@/game/core/world/records'
import { useRoleStores } from '@/game/navigation/role-stores'
import { portraitKey } from '@/game/sprites/looks/appearance-layers'

const useFaces = defineStore('faces', () => {
  const faces = shallowReactive(new Map<string, Appearance>())
  useRoleStores().register({ reset: () => faces.clear() })
  return { faces }
})

export const faceOf = (roleId: string): Appearance | undefined => useFaces().faces.get(roleId)

/** Collects faces while the calling component is mounted. */
export function rememberFaces(): void {
  const game = useGameStore()
  const { faces } = useFaces()
  watch(
    () => game.allRolePresences,
    (presences) => {
      for (const [roleId, { appearance }] of Object.entries(presences)) {
        const known = faces.get(roleId)
        if (!known || portraitKey(known) !== portraitKey(appearance)) faces.set(roleId, appearance)
      }
    },
    { immediate: true },
  )
}
