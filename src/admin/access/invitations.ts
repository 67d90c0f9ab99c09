import { computed } from 'vue'
import { adminCreateInvite, adminFindInvite, adminListInvites, adminRevokeInvite } from '@/app/api/admin'
import type { AdminWorld, AdmissionInvite, AdmissionInvitePage } from '@/app/api/admin-records'
import { keptRef } from '@/app/session/kept'
import { worldDisplayName } from '../admin-format'
import { useAdminLoad } from '../state/admin-load'
import { useOperation } from '../state/operation'
import { copyText } from '../widgets/clipboard'

export function useInvitations(world: AdminWorld) {
  const [id, name] = [world.world_id, worldDisplayName(world)]
  const list = useAdminLoad<AdmissionInvitePage>('读取邀请')
  const note = keptRef(`invite:${id}`, '')
  const readInvites = (held?: AdmissionInvitePage | null) =>
    list.load(async () => {
      const page = await adminListInvites(id, held?.next_before_id)
      return { ...page, items: [...(held?.items ?? []), ...page.items] }
    })
  // Reloads the list after a failure: the request may have taken effect, or a player may have used the code.
  const { busy, success, problem, say, operate } = useOperation(() => readInvites())

  function createInvite(): Promise<void> {
    const sent = note.value
    return operate({
      about: `${name}生成邀请码`,
      send: () => adminCreateInvite({ worldId: id, name, note: sent }),
      successText: () => `${name}的邀请码：已生成，复制后私下发送给受邀者。`,
      done() {
        if (note.value === sent) note.value = ''
        return readInvites()
      },
    })
  }

  const revokeInvite = (invite: AdmissionInvite) =>
    operate({
      about: `作废邀请码 ${invite.code}`,
      send: () => adminRevokeInvite({ worldId: id, inviteId: invite.id, code: invite.code }),
      successText: () => `邀请码 ${invite.code} 已作废。`,
      done: () => readInvites(),
    })

  /** Copies a code, then checks that it is still valid: meanwhile it may have been used or revoked, or have expired. */
  async function copyInviteCode(invite: AdmissionInvite): Promise<void> {
    say((await copyText(invite.code)) ? '邀请码已复制。' : '复制失败，请选择上方邀请码手动复制。', true)
    const now = await adminFindInvite(id, invite.id).catch(() => null)
    if (!now || now.status === 'available') return
    say(`邀请码 ${invite.code} 已经不能用了，请不要发送。`)
    await readInvites()
  }

  void readInvites()

  return {
    list,
    note,
    hint: success,
    busy,
    error: computed(() => problem.value || list.error),
    loadInvites(append = false): void {
      if (problem.value) say('')
      void readInvites(append ? list.data : null)
    },
    createInvite,
    revokeInvite,
    copyInviteCode,
  }
}
