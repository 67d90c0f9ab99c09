import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { type BlockList, blockRole, listBlocks, unblockRole } from '@/app/api/blocks'
import { Unanswered } from '@/app/sending/unanswered'

/** The residents that the viewer does not want to hear of. */
export const useBlocksStore = defineStore('blocks', () => {
  const viewerRoleId = shallowRef<string | null>(null)
  const roles = shallowRef<BlockList['roles']>([])
  const loaded = shallowRef(false)
  const blockedIds = computed(() => new Set(roles.value.map(({ role_id }) => role_id)))
  let generation = 0 // raised with every other viewer
  let last: Promise<unknown> = Promise.resolve()
  let loading: Promise<void> | null = null

  function begin(viewer: string | null): void {
    generation += 1
    viewerRoleId.value = viewer
    roles.value = []
    loaded.value = false
    last = Promise.resolve()
    loading = null
  }

  /** One request after another, since each answers the whole list: of two that cross, the older could win. */
  async function request(send: (viewer: string) => Promise<BlockList>): Promise<void> {
    const viewer = viewerRoleId.value
    if (!viewer) throw new Error('屏蔽名单还没按当前角色加载')
    const asked = generation
    const turn = last.then(() => send(viewer))
    last = turn.catch(() => {})
    const list = await turn
    if (asked !== generation) return
    if (!Array.isArray(list?.roles)) throw new Error('屏蔽名单响应缺少 roles')
    roles.value = list.roles
    loaded.value = true
  }

  function load(viewer: string): Promise<void> {
    if (viewer !== viewerRoleId.value) begin(viewer)
    const asked = generation
    loading ??= request(listBlocks).finally(() => {
      if (asked === generation) loading = null
    })
    return loading
  }

  /** Without an answer, the list is read again once it is known what became of it; whoever asked for it tells. */
  async function change(send: (viewer: string) => Promise<BlockList>): Promise<void> {
    const viewer = viewerRoleId.value
    try {
      await request(send)
    } catch (error) {
      if (error instanceof Unanswered)
        error.later.then(() => (viewer === viewerRoleId.value ? request(listBlocks) : undefined)).catch(() => {})
      throw error
    }
  }

  return {
    loaded,
    load,
    isBlocked: (roleId: string | null): boolean => roleId !== null && blockedIds.value.has(roleId),
    block: (roleId: string) => change((viewer) => blockRole(viewer, roleId)),
    unblock: (roleId: string) => change((viewer) => unblockRole(viewer, roleId)),
    reset: () => begin(null),
  }
})
