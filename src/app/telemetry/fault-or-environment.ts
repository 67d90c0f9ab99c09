/** Separates faults of the code, which are reported, from trouble outside it, such as a lost network. */
import { errorText } from './error-for-logs'

type EnvironmentKind = 'asset_download' | 'image_decode' | 'chunk_load' | 'network_fetch' | 'app_version_stale'

export class EnvironmentFailure extends Error {
  override name = 'EnvironmentFailure'
  constructor(
    readonly kind: 'asset_download' | 'image_decode',
    message: string,
  ) {
    super(message)
  }
}

/** The server does not have a file that this client needs: the client is outdated, or was built wrong. */
export class AssetMissingError extends Error {
  override name = 'AssetMissingError'
  readonly assetPath: string
  constructor(message: string, path: string) {
    super(message)
    this.assetPath = path.replace(/\?.*/s, '')
  }
}

const CODE_FILE = /dynamically imported module|importing a module script failed|unable to preload css/i
const NO_NETWORK = /^(Failed to fetch|Load failed|NetworkError when attempting to fetch resource)\.?( \(.*\))?$/

export function classifyFailureText(name: string, message: string): EnvironmentKind | null {
  if (CODE_FILE.test(message)) return 'chunk_load'
  return name === 'TypeError' && NO_NETWORK.test(message) ? 'network_fetch' : null
}

/** Which kind of trouble outside the code has caused an error; null for a fault of the code. */
export function environmentKind(error: unknown): EnvironmentKind | null {
  if (error instanceof EnvironmentFailure) return error.kind
  if (error === null || error === undefined) return null
  if (typeof error === 'object' && 'appVersionStale' in error && error.appVersionStale) return 'app_version_stale'
  return error instanceof Error
    ? classifyFailureText(error.name, error.message)
    : classifyFailureText('', errorText(error))
}
