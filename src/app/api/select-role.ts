import { apiErrorOf, DEFAULT_TIMEOUT, type RequestOptions } from '@/app/http/request'
import { abortableSleep, retryBudgetLeft, retryDelayFor } from '@/app/http/retry'
import { deed } from '@/app/sending/deed'

/** The answer once the role has entered its world: what the game needs to open. */
export interface RoleEntryGrant {
  world_id: string
  role_id: string
  community_group_qr_url: string | null
  community_link_url: string | null
  needs_entry_confirmation: boolean // `completeRoleEntry` is due once the world is shown
}

interface SelectRoleOptions {
  signal?: AbortSignal
  onRetry?: (delay: number, attempt: number, failure: unknown) => void // before each wait; attempts count from 0
  retryStartedAtMs?: number // start of the minute in which failures are retried
}

const selectRole = deed('select-role', '', ({ post }, roleId: string, options: RequestOptions) =>
  post<RoleEntryGrant>('/auth/select-role', { role_id: roleId }, options),
)

/** Whether no answer came at all. The player may be offline, so this tells nothing about the city. */
export function isLineLost(failure: unknown): boolean {
  const request = apiErrorOf(failure)
  return request !== null && request.status === undefined
}

/** Waits for the next try, which comes at once when the device is back online. */
async function pauseBeforeRetry(delay: number, signal?: AbortSignal): Promise<void> {
  let wake: (event: unknown) => void = () => {}
  const online = new Promise((resolve) => window.addEventListener('online', (wake = resolve)))
  try {
    await Promise.race([abortableSleep(delay, signal), online])
  } finally {
    window.removeEventListener('online', wake)
  }
}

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
      failure = apiErrorOf(error) ?? error // unwraps `Unanswered`, because entering twice does no harm
    }
    const delay = retryDelayFor(failure, attempt, startedAt)
    if (delay === null) throw failure
    onRetry?.(delay, attempt, failure)
    await pauseBeforeRetry(delay, signal)
  }
}
