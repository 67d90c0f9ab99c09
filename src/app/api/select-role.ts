import { apiErrorOf, DEFAULT_TIMEOUT, type RequestOptions } from '@/app/http/request'
import { abortableSleep, retryBudgetLeft, retryDelayFor } from '@/app/http/retry'
import { deed } from '@/app/sending/deed'

export interface RoleEntryGrant {
  world_id: string
  role_id: string
  community_group_qr_url: string | null
  community_link_url: string | null
  needs_entry_confirmation: boolean // call `completeRoleEntry` after the world is shown
}

interface SelectRoleOptions {
  signal?: AbortSignal
  /** Called after a failed try that will be repeated within `delay` ms. `attempt` is 0 after the first try. */
  onRetry?: (delay: number, attempt: number, failure: unknown) => void
  retryStartedAtMs?: number // retries end at most a minute after this time; default: now
}

const selectRole = deed('select-role', '', ({ post }, roleId: string, options: RequestOptions) =>
  post<RoleEntryGrant>('/auth/select-role', { role_id: roleId }, options),
)

/** Whether no answer came. Then the problem may be the player's connection, not the backend. */
export function isLineLost(failure: unknown): boolean {
  const request = apiErrorOf(failure)
  return request !== null && request.status === undefined
}

async function pauseBeforeRetry(delay: number, signal?: AbortSignal): Promise<void> {
  let wake: (event: unknown) => void = () => {}
  const online = new Promise((resolve) => window.addEventListener('online', (wake = resolve)))
  try {
    await Promise.race([abortableSleep(delay, signal), online])
  } finally {
    window.removeEventListener('online', wake)
  }
}

/** Activates a role in its world. Retries for a minute, because a redeploy of the backend may take that long. */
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
      // An `Unanswered` error warns that the request may have taken effect. Entering the world twice does no harm, so
      // callers get the cause of that error instead.
      failure = apiErrorOf(error) ?? error
    }
    const delay = retryDelayFor(failure, attempt, startedAt)
    if (delay === null) throw failure
    onRetry?.(delay, attempt, failure)
    await pauseBeforeRetry(delay, signal)
  }
}
