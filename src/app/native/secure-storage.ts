/** Stores the phone app's refresh token and unfinished sign-out in the keychain. Also reads the push token. */
import { loadCode } from '@/app/waiting/code-files'
import { withLimits } from '@/app/waiting/shell-calls'
import { refuseOnWeb } from './shell'

interface PendingLogout {
  refresh_token: string
  push_device_token: string | null
}

const REFRESH_TOKEN = 'refresh_token'
const PENDING_LOGOUT = 'pending_logout'
export const PUSH_DEVICE_TOKEN = 'push_device_token'

async function keychain(operation: string) {
  refuseOnWeb(operation)
  const { SecureStorage } = await loadCode(() => import('@aparajita/capacitor-secure-storage'))
  const { get, set, remove } = withLimits(() => SecureStorage) // don't return the plugin: `await` would call its `then`
  return { get, set, remove }
}

async function readText(operation: string, key: string): Promise<string | null> {
  const value = await (await keychain(operation)).get(key, false)
  if (value !== null && typeof value !== 'string') throw new Error(`Keychain 里的 ${key} 不是字符串`)
  return value
}

export const readRefreshToken = (): Promise<string | null> => readText('readRefreshToken', REFRESH_TOKEN)

export async function saveRefreshToken(token: string): Promise<void> {
  await (await keychain('saveRefreshToken')).set(REFRESH_TOKEN, token, false)
}

export async function removeRefreshToken(): Promise<void> {
  await (await keychain('removeRefreshToken')).remove(REFRESH_TOKEN)
}

export async function readPendingLogout(): Promise<PendingLogout | null> {
  const text = await readText('readPendingLogout', PENDING_LOGOUT)
  if (text === null) return null
  const record = parseRecord(text)
  if (!record) throw new Error(`Keychain 里的 ${PENDING_LOGOUT} 格式错误`)
  const { refresh_token, push_device_token } = record
  if (typeof refresh_token !== 'string' || !refresh_token)
    throw new Error(`Keychain 里的 ${PENDING_LOGOUT} 缺少 refresh_token`)
  return { refresh_token, push_device_token: typeof push_device_token === 'string' ? push_device_token : null }
}

function parseRecord(text: string): Partial<Record<string, unknown>> | null {
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? { ...value } : null
  } catch {
    return null
  }
}

export async function savePendingLogout(pending: PendingLogout): Promise<void> {
  await (await keychain('savePendingLogout')).set(PENDING_LOGOUT, JSON.stringify(pending), false)
}

export async function removePendingLogout(): Promise<void> {
  await (await keychain('removePendingLogout')).remove(PENDING_LOGOUT)
}

export const readPushDeviceToken = (): string | null => localStorage.getItem(PUSH_DEVICE_TOKEN)
