/** Loads the wallet every ten seconds while the player sees it, and older payments on request. */
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { type Mark, syncWallet, type WalletState } from '@/app/api/wallet'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { MAX_READ_LAG_MS } from '@/app/sending/outcome'

const SYNC_EVERY_MS = 10_000

interface Pages<Line> {
  lines: Line[] // newest first
  next: Mark | null
}

const spendsOf = ({ requests, next_before_id }: WalletState) => ({ lines: requests, next: next_before_id })
const incomeOf = ({ incoming, next_incoming_id }: WalletState) => ({ lines: incoming, next: next_incoming_id })

function joined<Line extends { id: Mark }>(newer: Pages<Line>, older: Pages<Line>): Pages<Line> {
  const known = new Set(newer.lines.map(({ id }) => id))
  return { lines: [...newer.lines, ...older.lines.filter(({ id }) => !known.has(id))], next: older.next }
}

/** Keeps the older pages only if the new first page overlaps them. Else the entries between them would be missing. */
function refreshed<Line extends { id: Mark }>(held: Pages<Line>, first: Pages<Line>): Pages<Line> {
  const known = new Set(held.lines.map(({ id }) => id))
  const meets = first.lines.some(({ id }) => known.has(id))
  return meets ? joined(first, held) : first
}

const extended = <Line extends { id: Mark }>(held: Pages<Line>, page: Pages<Line>): Pages<Line> =>
  held.next == null ? held : joined(held, page)

function merged(base: WalletState, held: WalletState, answer: WalletState, merge: typeof extended): WalletState {
  const [spends, income] = [merge(spendsOf(held), spendsOf(answer)), merge(incomeOf(held), incomeOf(answer))]
  return {
    ...base,
    requests: spends.lines,
    next_before_id: spends.next,
    incoming: income.lines,
    next_incoming_id: income.next,
  }
}

export const walletLoadError = (error: unknown): string => apiErrorText(error, translate('chrome.wallet.load_failed'))

export function useWalletSync(
  roleId: string,
  isActive: () => boolean,
  onTick: () => void,
  isBehind: (wallet: WalletState) => boolean,
) {
  const wallet = shallowRef<WalletState | null>(null)
  const syncing = shallowRef<Promise<void> | null>(null)
  const loadingOlder = ref(false)
  const syncError = ref('')
  const olderError = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOwed = false // a sync was requested during a load, so another sync must follow that load
  let isAlive = true

  async function readNewest(): Promise<void> {
    try {
      const answer = await syncWallet(roleId) // oxlint-disable-line loaders/reads -- again in ten seconds
      if (isOwed) return
      wallet.value = wallet.value ? merged(answer, wallet.value, answer, refreshed) : answer
      syncError.value = ''
    } catch (error) {
      syncError.value = walletLoadError(error)
    }
  }

  function sync(): void {
    clearTimeout(timer)
    isOwed = syncing.value !== null || loadingOlder.value
    if (isOwed || !isAlive || !isActive()) return
    syncing.value = readNewest().then(() => {
      syncing.value = null
      scheduleSync()
    })
  }

  /** Reloads the wallet. Drops the old data and a running load's answer, because both may lack the latest payment. */
  function reload(): void {
    wallet.value = null
    sync()
  }

  function scheduleSync(): void {
    if (isOwed) return sync()
    clearTimeout(timer)
    const isOld = wallet.value !== null && isBehind(wallet.value)
    if (isAlive && isActive()) timer = setTimeout(tick, isOld ? MAX_READ_LAG_MS : SYNC_EVERY_MS)
  }

  function tick(): void {
    sync()
    onTick()
  }

  async function loadOlder(): Promise<void> {
    if (loadingOlder.value) return
    loadingOlder.value = true
    olderError.value = ''
    try {
      await syncing.value
      const held = wallet.value
      if (!held || (held.next_before_id ?? held.next_incoming_id) == null) return
      // oxlint-disable-next-line loaders/reads -- with a button of its own, under what is read every ten seconds
      const answer = await syncWallet(roleId, held.next_before_id, held.next_incoming_id)
      if (wallet.value === held) wallet.value = merged(held, held, answer, extended)
    } catch (error) {
      olderError.value = walletLoadError(error)
    } finally {
      loadingOlder.value = false
      scheduleSync()
    }
  }

  watch(isActive, sync, { immediate: true })
  onScopeDispose(() => {
    isAlive = false
    clearTimeout(timer)
  })

  return { wallet, syncing, syncError, loadingOlder, olderError, sync, reload, loadOlder }
}
