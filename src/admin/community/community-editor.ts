/** The drawer in which one world's picture and link are changed, one write at a time. */
import { computed, ref } from 'vue'
import {
  adminDeleteCommunityLink,
  adminDeleteCommunityQr,
  adminSetCommunityLink,
  adminUploadCommunityQr,
} from '@/app/api/admin'
import type { AdminWorld } from '@/app/api/admin-records'
import { actionErrorText } from '@/app/api/error-text'
import { patchAdminWorld, useAdminWorlds } from '../state/shared-state'
import { isCommunityLinkUrl } from './community-link'
import { useQrSelection } from './qr-selection'

export type Section = 'qr' | 'link'

export function useCommunityEditor() {
  const { worlds, refreshAdminWorlds } = useAdminWorlds()
  const editedId = ref('')
  const saving = ref(false)
  const activeSection = ref<Section>('qr')
  const error = ref('')
  const status = ref('')
  const linkDraft = ref('')
  const edited = computed(() => worlds.value.find((world) => world.world_id === editedId.value) ?? null)

  function turnTo(section: Section, problem = ''): void {
    activeSection.value = section
    error.value = problem
    status.value = ''
  }

  const { chosen, previewFailed, chooseQrFile, discardQrSelection } = useQrSelection((problem) => turnTo('qr', problem))

  function edit(world: AdminWorld | null): void {
    if (saving.value) return
    editedId.value = world?.world_id ?? ''
    linkDraft.value = world?.community_link_url ?? ''
    discardQrSelection()
    turnTo('qr')
  }

  async function write(
    section: Section,
    action: string,
    done: string,
    send: (worldId: string) => Promise<Partial<AdminWorld>>,
  ): Promise<void> {
    const worldId = edited.value?.world_id
    if (!worldId || saving.value) return
    turnTo(section)
    saving.value = true
    try {
      const answer = await send(worldId)
      const field = section === 'qr' ? 'community_group_qr_url' : 'community_link_url'
      patchAdminWorld(worldId, { [field]: answer[field] ?? null })
      if (section === 'qr') discardQrSelection()
      else linkDraft.value = answer[field] ?? ''
      turnTo(section)
      status.value = done
      void refreshAdminWorlds()
    } catch (failure) {
      turnTo(section, actionErrorText(failure, action))
    } finally {
      saving.value = false
    }
  }

  return {
    edited,
    saving,
    activeSection,
    error,
    status,
    linkDraft,
    chosen,
    previewFailed,
    discardQrSelection,
    openCommunityEditor: (world: AdminWorld) => edit(world),
    closeCommunityEditor: () => edit(null),

    checkQrFile(file: File): Promise<void> {
      turnTo('qr')
      return chooseQrFile(file)
    },

    async uploadWorldCommunityQr(): Promise<void> {
      const file = chosen.value?.file
      if (!file) return
      await write('qr', '上传二维码', '图片已上传，玩家下次进入角色时会读取新二维码。', (id) =>
        adminUploadCommunityQr(id, file),
      )
    },

    clearWorldCommunityQr: () =>
      write('qr', '清除二维码', '图片已清除，玩家端不再展示二维码。', adminDeleteCommunityQr),

    async saveWorldCommunityLink(): Promise<void> {
      const url = linkDraft.value.trim()
      if (saving.value) return
      if (!isCommunityLinkUrl(url)) return turnTo('link', '社区链接必须是 https 开头、带合法域名的完整外链。')
      await write('link', '保存社区链接', '社区链接已保存，玩家下次进入角色时会看到入口。', (id) =>
        adminSetCommunityLink(id, url),
      )
    },

    clearWorldCommunityLink: () =>
      write('link', '清除社区链接', '社区链接已清除，玩家端不再展示链接入口。', adminDeleteCommunityLink),
  }
}
