/** The player picks belongings that the resident might part with. It is only a proposal: the resident decides. */
import { defineStore } from 'pinia'
import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { type DeclutterKind, type DeclutterQuota, getDeclutterQuota, requestDeclutter } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { PlayerDeclutterState } from '@/game/core/world/role-details'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { useRequestFeedback } from '../messages/request-feedback'

export type DeclutterSelection = ReturnType<typeof useDeclutterSelection>

/** The id of the last accepted request of these `kinds`. When another one is accepted, their lists should reload. */
export const latestAcceptedRequest = (
  state: PlayerDeclutterState | undefined,
  kinds: readonly DeclutterKind[],
): string | undefined =>
  state?.recent?.filter(({ outcome, kind }) => outcome === 'accepted' && kinds.some((one) => one === kind)).at(-1)
    ?.request_id

/** Shared by all selections, since only one request can run at a time, whatever its kind. */
const useDeclutterState = defineStore('declutter', () => {
  const game = useGameStore()
  const quota = shallowRef<DeclutterQuota | null>(null)
  const sendingRequestId = shallowRef<string | null>(null) // accepted by the backend, not yet in the resident's data

  function hasArrived(): boolean {
    const { pending, recent = [] } = game.role?.player_declutter ?? {}
    return [pending, ...recent].some((request) => request?.request_id === sendingRequestId.value)
  }

  // Clears the id once the resident's data contains the request. Until then, the player can't start another one.
  watch(hasArrived, (arrived) => arrived && (sendingRequestId.value = null), { flush: 'sync' })
  watch(
    () => game.currentRoleId,
    () => (quota.value = sendingRequestId.value = null),
    { flush: 'sync' },
  )

  // The next day, the player must no longer read that there are no requests left.
  watch(
    () => game.quotaDay,
    () => quota.value?.requests_left_today === 0 && (quota.value = null),
  )

  function noteSent(requestId: string): void {
    sendingRequestId.value = requestId
    quota.value &&= { ...quota.value, requests_left_today: Math.max(0, quota.value.requests_left_today - 1) }
  }

  return { quota, sendingRequestId, noteSent }
})

export function useDeclutterSelection(kind: DeclutterKind) {
  const [game, shared, { pushToast }] = [useGameStore(), useDeclutterState(), useNotifyStore()]
  const quotaLoading = ref(false)
  const submitting = ref(false)
  const draft = bindPlayerDraft<{ ids: string[] | null }>(`declutter:${kind}`, { ids: null })
  const chosen = draft.field('ids') // in the order of selection; null while the player isn't choosing
  const selectedIds = computed({ get: () => chosen.value ?? [], set: (ids) => (chosen.value = ids) })
  // Raised whenever a selection starts or ends. The answer to an older request for the quota is ignored.
  let generation = 0

  const available = computed(() => game.canOperate)
  const maxTargets = computed(() => shared.quota?.max_targets ?? 0)
  const active = computed(() => chosen.value !== null && shared.quota !== null)
  const roleName = computed(() => game.role?.basic_info.name ?? translate('chrome.role_fallback'))
  const busyReason = computed(() => {
    if (shared.sendingRequestId) return translate('chrome.player.declutter.sending')
    const isWaiting = game.role?.player_declutter?.pending
    return isWaiting ? translate('chrome.player.declutter.waiting', { name: roleName.value }) : ''
  })
  const blockedReason = computed(
    () =>
      busyReason.value ||
      (shared.quota?.requests_left_today === 0 ? translate('chrome.player.declutter.quota_used') : ''),
  )

  const isSelected = (id: string): boolean => selectedIds.value.includes(id)
  const say = useReplacingToast()
  const tell = useRequestFeedback(say)

  function cancel(): void {
    generation += 1
    quotaLoading.value = false
    chosen.value = null
  }

  async function start(): Promise<void> {
    const roleId = game.currentRoleId
    if (!roleId || !available.value || busyReason.value) return
    const turn = ++generation
    quotaLoading.value = true
    try {
      const quota = await getDeclutterQuota(roleId) // oxlint-disable-line loaders/reads -- part of the press
      if (turn !== generation) return
      shared.quota = quota
      chosen.value = blockedReason.value ? null : selectedIds.value
    } catch (failure) {
      if (turn === generation) say(actionErrorText(failure, translate('chrome.api.load_declutter_quota')))
    } finally {
      if (turn === generation) quotaLoading.value = false
    }
  }

  function toggle(id: string): void {
    if (!id) throw new Error(`整理请求勾选缺少 id: ${kind}`)
    if (submitting.value) return
    const max = maxTargets.value
    if (isSelected(id)) selectedIds.value = selectedIds.value.filter((chosen) => chosen !== id)
    else if (selectedIds.value.length < max) selectedIds.value = [...selectedIds.value, id]
    else pushToast({ tone: 'yellow', text: translate('chrome.player.declutter.limit_reached', { max }) })
  }

  function selectAll(ids: readonly string[]): void {
    selectedIds.value = [...new Set([...selectedIds.value, ...ids])].slice(0, maxTargets.value)
  }

  async function submit(): Promise<void> {
    const [roleId, name] = [game.currentRoleId, roleName.value]
    if (!roleId || !selectedIds.value.length || submitting.value || blockedReason.value) return
    submitting.value = true
    const turn = generation
    await tell(requestDeclutter(roleId, kind, selectedIds.value), {
      action: 'chrome.api.submit_declutter',
      successText: translate('chrome.player.declutter.sent', { name }),
      done({ request_id }) {
        if (turn === generation) cancel()
        if (roleId === game.currentRoleId) shared.noteSent(request_id)
        game.notePlayerMessageSent()
      },
    })
    submitting.value = false
  }

  // Deselects clothes that have left the backpack, for example because the resident wears them now. Their cards have
  // disappeared, so the player can't deselect them.
  if (kind === 'clothing') {
    watch(
      () => game.role?.package.items,
      (owned) => (chosen.value &&= chosen.value.filter((one) => owned?.some(({ id }) => id === one))),
    )
  }
  watch(
    () => Boolean(busyReason.value) || !available.value,
    (isBarred) => isBarred && cancel(),
    { flush: 'sync', immediate: true },
  )
  onScopeDispose(cancel)
  if (chosen.value) void start() // after a page reload, continues the selection that the player had begun

  return reactive({
    kind,
    active,
    available,
    blockedReason,
    busyReason,
    maxTargets,
    quotaLoading,
    roleName,
    selectedIds,
    submitting,
    cancel,
    isSelected,
    selectAll,
    start,
    submit,
    toggle,
  })
}
