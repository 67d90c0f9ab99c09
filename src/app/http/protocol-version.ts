/** This client was made for one version of the backend; a backend of another one makes the page look for a newer client. */
import { checkForNewVersion } from '@/app/start/version-reload'
import { markReported } from '@/app/telemetry/crash-reports'
import { type Answer, ApiError, PROTOCOL_HEADER } from './request'

/**
 * Raised whenever the backend begins to send what an older client stumbles over: a new part of the live state
 * (`updates-in-order.ts`), a new phone app (`app-list.ts`), a new kind of matter on the duty desk (`attention.ts`).
 */
export const PROTOCOL_VERSION = 75

export const protocolHeaders = { [PROTOCOL_HEADER]: String(PROTOCOL_VERSION) }

/** The backend turns older clients away. */
export const isVersionRefusal = ({ status, detail }: ApiError): boolean =>
  status === 426 && typeof detail === 'object' && detail.code === 'client_version_mismatch'

export async function checkAnswerVersion({ headers, sent }: Answer<unknown>): Promise<void> {
  const version = headers.get(PROTOCOL_HEADER)
  if (version !== null && version !== String(PROTOCOL_VERSION))
    throw await staleVersion(new ApiError('HTTP client protocol mismatch', sent))
}

/** Looks for a newer client first, whose loading may end it all here. */
export async function staleVersion(error: ApiError): Promise<ApiError> {
  markReported(error)
  error.appVersionStale = true
  await checkForNewVersion()
  return error
}
