import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { type BlockList, blockRole, listBlocks, unblockRole } from '@/app/api/blocks'
import { isSameSession, markSession } from '@/app/session/session'
import { createLatestLoad } from './latest-load'

export const useBlocksStore = defineStore('blocks', () => {
  const viewerRoleId = shallowRef<string | null>(null)
  const roles = shallowRef<BlockList['roles']>([])
  const loaded = shallowRef(false)
  const blockedIds = computed(() => new Set(roles.value.map(({ role_id }) => role_id)))
  let generation = 0 // incremented for a new viewer; late answers for the previous one are then ignored
  let last: Promise<unknown> = Promise.resolve()
  const reading = createLatestLoad()

  function begin(viewer: string | null): void {
    generation += 1
    viewerRoleId.value = viewer
    roles.value = []
    loaded.value = false
    last = Promise.resolve()
    reading.reset()
  }

  /** Sends one request at a time: each answer is the whole list, and a late one could overwrite a newer list. */
  async function request(send: (viewer: string) => Promise<BlockList>): Promise<void> {
    const viewer = viewerRoleId.value
    if (!viewer) throw new Error('屏蔽名单还没按当前角色加载')
    const [asked, by] = [generation, markSession()]
    const turn = last.then(() => {
      if (!isSameSession(by)) throw new Error('已经退出登录') // the next player must not send this request
      return send(viewer)
    })
    last = turn.catch(() => {})
    const list = await turn
    if (asked !== generation) return
    if (!Array.isArray(list?.roles)) throw new Error('屏蔽名单响应缺少 roles')
    roles.value = list.roles
    loaded.value = true
  }

  /** Never rejects: a failed load is retried. */
  function load(viewer: string): Promise<unknown> {
    if (viewer !== viewerRoleId.value) begin(viewer)
    return reading.load(
      () => request(listBlocks),
      () => {},
    )
  }

  return {
    loaded,
    load,
    readAgain: (): void => void (viewerRoleId.value && load(viewerRoleId.value)),
    isBlocked: (roleId: string | null): boolean => roleId !== null && blockedIds.value.has(roleId),
    block: (roleId: string) => request((viewer) => blockRole(viewer, roleId)),
    unblock: (roleId: string) => request((viewer) => unblockRole(viewer, roleId)),
    reset: () => begin(null),
  }
})
