/** Checks that the backend speaks the client's version of the protocol. If not, looks for a newer client. */
import { checkForNewVersion } from '@/app/start/version-reload'
import { markReported } from '@/app/telemetry/crash-reports'
import { PROTOCOL_HEADER, PROTOCOL_VERSION } from './protocol-version'
import { type Answer, ApiError } from './request'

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
