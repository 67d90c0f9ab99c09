/** The logic of `CommunityDrawer`: changes one world's QR code and community link, with one request at a time. */
import { computed, ref } from 'vue'
import {
  adminDeleteCommunityLink,
  adminDeleteCommunityQr,
  adminSetCommunityLink,
  adminUploadCommunityQr,
  type NamedWorld,
} from '@/app/api/admin'
import type { AdminWorld } from '@/app/api/admin-records'
import { keptRef } from '@/app/session/kept'
import { worldDisplayName } from '../admin-format'
import { useOperation } from '../state/operation'
import { patchAdminWorld, useAdminWorlds } from '../state/shared-state'
import { isCommunityLinkUrl } from './link-check'
import { useQrSelection } from './picture-check'

export type Section = 'qr' | 'link'

const FIELDS = { qr: 'community_group_qr_url', link: 'community_link_url' } as const

export function useCommunityEditor(world: () => AdminWorld) {
  const { refreshAdminWorlds } = useAdminWorlds()
  const { busy: saving, success: status, problem: error, say, operate } = useOperation(refreshAdminWorlds)
  const activeSection = ref<Section>('qr')
  // Null while the field shows the world's saved link.
  const typedLink = keptRef<string | null>(`community-link:${world().world_id}`, null)
  const linkDraft = computed({
    get: () => typedLink.value ?? world().community_link_url ?? '',
    set: (url) => (typedLink.value = url === world().community_link_url ? null : url),
  })

  function turnTo(section: Section, problem = ''): void {
    activeSection.value = section
    say(problem)
  }

  const selection = useQrSelection((problem) => turnTo('qr', problem))

  async function write(
    section: Section,
    action: string,
    done: string,
    send: (target: NamedWorld) => Promise<Partial<AdminWorld>>,
  ): Promise<void> {
    const [worldId, name] = [world().world_id, worldDisplayName(world())]
    const [picture, link] = [selection.chosen.value, typedLink.value]
    activeSection.value = section
    await operate({
      about: `${name}${action}`,
      send: () => send({ worldId, name }),
      successText: () => `${name}：${done}`,
      done(answer) {
        const field = FIELDS[section]
        patchAdminWorld(worldId, { [field]: answer[field] ?? null })
        // A late success must not discard what the operator has chosen or typed since.
        if (section === 'qr' && selection.chosen.value === picture) selection.discardQrSelection()
        if (section === 'link' && typedLink.value === link) typedLink.value = null
        void refreshAdminWorlds()
      },
    })
  }

  return {
    ...selection,
    saving,
    activeSection,
    error,
    status,
    linkDraft,

    checkQrFile(file: File): Promise<void> {
      turnTo('qr')
      return selection.chooseQrFile(file)
    },

    async uploadWorldCommunityQr(): Promise<void> {
      const file = selection.chosen.value?.file
      if (!file) return
      await write('qr', '上传二维码', '图片已上传，玩家下次进入角色时会读取新二维码。', (target) =>
        adminUploadCommunityQr({ ...target, file, oldUrl: world().community_group_qr_url }),
      )
    },

    clearWorldCommunityQr: () =>
      write('qr', '清除二维码', '图片已清除，玩家端不再展示二维码。', adminDeleteCommunityQr),

    async saveWorldCommunityLink(): Promise<void> {
      const url = linkDraft.value.trim()
      if (saving.value) return
      if (!isCommunityLinkUrl(url)) return turnTo('link', '社区链接必须是 https 开头、带合法域名的完整外链。')
      await write('link', '保存社区链接', '社区链接已保存，玩家下次进入角色时会看到入口。', (target) =>
        adminSetCommunityLink({ ...target, url }),
      )
    },

    clearWorldCommunityLink: () =>
      write('link', '清除社区链接', '社区链接已清除，玩家端不再展示链接入口。', adminDeleteCommunityLink),
  }
}
