/** Hands the session to the home-screen widget of the native shell. */
import { currentLocale } from '@/app/messages/catalogue'
import { isNativeApp, serverOrigin } from '@/app/native/shell'
import { reportError } from '@/app/telemetry/crash-reports'
import { shellPlugin } from '@/app/waiting/shell-calls'

interface WidgetSession {
  accessToken: string
  apiOrigin: string
  locale: string
  userId: number
}

interface WidgetBridge {
  setSession(session: WidgetSession): Promise<void>
  clearSession(): Promise<void>
}

const bridge = shellPlugin<WidgetBridge>('WidgetBridge', { limitMs: 5000 }) // short, because a sign-in waits for it

let handedOver: { key: string; result: Promise<void> } | null = null

async function syncWidgetSession(accessToken: string, userId: number): Promise<void> {
  if (!isNativeApp()) return
  const session = { accessToken, apiOrigin: serverOrigin(), locale: currentLocale(), userId }
  const key = JSON.stringify(session)
  if (handedOver?.key === key) return handedOver.result
  const call = { key, result: bridge.setSession(session) }
  handedOver = call
  try {
    await call.result
  } catch (error) {
    if (handedOver === call) handedOver = null
    throw error
  }
}

/** Never throws, because a sign-in must succeed even if the widget fails. */
export async function updateWidgetSession(accessToken: string, userId: number): Promise<void> {
  try {
    await syncWidgetSession(accessToken, userId)
  } catch (error) {
    const code = error instanceof Error && 'code' in error ? String(error.code) : ''
    const stage = 'widget_session_sync'
    if (code === 'UNIMPLEMENTED') reportError(error, { stage, errorClass: 'bug', fingerprint: [stage, code] })
    else reportError(error, { stage, errorClass: 'environment' })
  }
}

export async function clearWidgetSession(): Promise<void> {
  if (!isNativeApp()) return
  handedOver = null
  await bridge.clearSession()
}
