/** The invitations of the selected world, and what an operator does with them. */
import { type Ref, computed, ref, watch } from 'vue'
import { adminCreateInvite, adminListInvites, adminRevokeInvite } from '@/app/api/admin'
import type { AdminWorld, AdmissionInvitePage } from '@/app/api/admin-records'
import { actionErrorText } from '@/app/api/error-text'
import { worldDisplayName } from '../admin-format'
import { useAdminLoad } from '../state/admin-load'
import { copyText } from '../widgets/clipboard'

export function useInvitations(world: Readonly<Ref<AdminWorld | null>>) {
  const list = useAdminLoad<AdmissionInvitePage>('读取邀请')
  const worldId = computed(() => world.value?.world_id)
  const note = ref('')
  const hint = ref('')
  const busy = ref(false)
  const writeError = ref('')

  async function loadInvites(append = false): Promise<void> {
    const id = worldId.value
    if (!id) return
    const held = append ? list.data : null
    writeError.value = ''
    await list.load(async () => {
      const page = await adminListInvites(id, held?.next_before_id)
      return { ...page, items: [...(held?.items ?? []), ...page.items] }
    })
  }

  async function write(action: string, send: (worldId: string) => Promise<unknown>, done?: () => void): Promise<void> {
    const target = world.value
    if (busy.value || !target) return
    const stillSelected = () => worldId.value === target.world_id
    busy.value = true
    writeError.value = ''
    try {
      await send(target.world_id)
      if (!stillSelected()) return
      done?.()
      await loadInvites()
    } catch (error) {
      writeError.value = (stillSelected() ? '' : `${worldDisplayName(target)}：`) + actionErrorText(error, action)
    } finally {
      busy.value = false
    }
  }

  function createInvite(): Promise<void> {
    if (!busy.value) hint.value = ''
    return write(
      '生成邀请',
      (id) => adminCreateInvite(id, note.value),
      () => {
        note.value = ''
        hint.value = '已生成，复制后私下发送给受邀者。'
      },
    )
  }

  async function copyInviteCode(code: string): Promise<void> {
    hint.value = (await copyText(code)) ? '邀请码已复制。' : '复制失败，请选择上方邀请码手动复制。'
  }

  watch(
    worldId,
    () => {
      list.reset()
      note.value = hint.value = writeError.value = ''
      void loadInvites()
    },
    { immediate: true },
  )

  return {
    list,
    note,
    hint,
    busy,
    error: computed(() => writeError.value || list.error),
    loadInvites,
    createInvite,
    revokeInvite: (id: number) => write('作废邀请', () => adminRevokeInvite(id)),
    copyInviteCode,
  }
}
