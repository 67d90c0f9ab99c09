/** Checks that the backend speaks the client's version of the protocol. If not, looks for a newer client. */
import { checkForNewVersion } from '@/app/start/version-reload'
import { markReported } from '@/app/telemetry/crash-reports'
import { type Answer, ApiError, PROTOCOL_HEADER } from './request'

/**
 * Raise it whenever the backend begins to send what older clients can't handle, such as a new part of the live state
 * (`updates-in-order.ts`), a new phone app (`app-list.ts`), or a new item on the console's home page (`attention.ts`).
 */
export const PROTOCOL_VERSION = 75

export const protocolHeaders = { [PROTOCOL_HEADER]: String(PROTOCOL_VERSION) }

export const isVersionRefusal = ({ status, detail }: ApiError): boolean =>
  status === 426 && typeof detail === 'object' && detail.code === 'client_version_mismatch'

export async function checkAnswerVersion({ headers, sent }: Answer<unknown>): Promise<void> {
  const version = headers.get(PROTOCOL_HEADER)
  if (version !== null && version !== String(PROTOCOL_VERSION))
    throw await staleVersion(new ApiError('HTTP client protocol mismatch', sent))
}

/** Marks the error, and reloads the page if a newer client exists. */
export async function staleVersion(error: ApiError): Promise<ApiError> {
  markReported(error)
  error.appVersionStale = true
  await checkForNewVersion()
  return error
}
