import { addBreadcrumb, reportMessage } from './crash-reports'

interface ApiFailureReport {
  method: string
  path: string // from `templateApiPath`, with placeholders instead of most ids
  status: number | null
  errorCode: string | null
  errorMessage: string | null
  detailCode: string | null
  playerFacingDetail: boolean
  requestId: string | null
  durationMs: number | null
  timeoutMs: number | null
}

const HANDLED_STATUSES = [401, 402, 428] // the player must first sign in, pay or answer the survey
const UNREACHABLE_STATUSES = [502, 503, 504]

/** Reports unexpected failures. A refusal with a text for the player is expected, and only leaves a breadcrumb. */
export function reportApiFailure(failure: ApiFailureReport): void {
  const { method, path, status, detailCode, requestId } = failure
  if (status === null || [...HANDLED_STATUSES, ...UNREACHABLE_STATUSES].includes(status)) return
  if (status < 500 && failure.playerFacingDetail) {
    const facts = { detail_code: detailCode, request_id: requestId }
    addBreadcrumb('api', `${method} ${path} → ${status}`, facts, 'warning')
    return
  }
  reportMessage(`API ${method} ${path} → ${status}`, {
    stage: 'api_request',
    errorClass: 'bug',
    level: status >= 500 ? 'error' : 'warning',
    fingerprint: ['api-request', method, path, String(status)],
    tags: {
      api_method: method,
      api_path: path,
      api_status: status,
      api_error_code: failure.errorCode,
      api_detail_code: detailCode,
    },
    extra: {
      request_id: requestId,
      duration_ms: failure.durationMs,
      timeout_ms: failure.timeoutMs,
      error_message: failure.errorMessage,
    },
  })
}
