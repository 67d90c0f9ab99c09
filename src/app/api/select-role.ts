import { apiErrorOf, DEFAULT_TIMEOUT, type RequestOptions } from '@/app/http/request'
import { abortableSleep, retryBudgetLeft, retryDelayFor } from '@/app/http/retry'
import { deed } from '@/app/sending/deed'

/** The role is in its world: what the game needs to open. */
export interface RoleEntryGrant {
  world_id: string
  role_id: string
  community_group_qr_url: string | null
  community_link_url: string | null
  needs_entry_confirmation: boolean // `completeRoleEntry` is due once the world is shown
}

interface SelectRoleOptions {
  signal?: AbortSignal
  onRetry?: (delay: number, attempt: number) => void // before each wait; attempts count from 0
  retryStartedAtMs?: number // when the budget of one minute began
}

const selectRole = deed('select-role', 'chrome.api.enter_game', ({ post }, roleId: string, options: RequestOptions) =>
  post<RoleEntryGrant>('/auth/select-role', { role_id: roleId }, options),
)

/** Puts the player's role into its world. Goes on trying for a minute, as long as a redeploy of the backend takes. */
export async function selectRoleWithRetry(roleId: string, options: SelectRoleOptions = {}): Promise<RoleEntryGrant> {
  const { signal, onRetry, retryStartedAtMs: startedAt = Date.now() } = options
  let failure: unknown = new Error('进入游戏的自动恢复时间已耗尽')
  for (let attempt = 0; ; attempt++) {
    const left = retryBudgetLeft(startedAt)
    if (!left) throw failure
    try {
      const timeout = Math.min(DEFAULT_TIMEOUT, left)
      return await selectRole(roleId, { timeout, signal })
    } catch (error) {
      failure = apiErrorOf(error) ?? error // entering twice does no harm: what matters is why it failed
    }
    const delay = retryDelayFor(failure, attempt, startedAt)
    if (delay === null) throw failure
    onRetry?.(delay, attempt)
    await abortableSleep(delay, signal)
  }
}
