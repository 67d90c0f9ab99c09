/** Requests for the phone app's notifications. A failed request is repeated when the player returns to the app. */
import { apiPath } from '@/app/http/api-path'
import { deed } from '@/app/sending/deed'

export const registerPushDevice = deed('push-device', '', ({ post }, deviceToken: string, appBuild: string) =>
  post<unknown>('/push/devices', { platform: 'ios', device_token: deviceToken, app_build: appBuild }),
)

export const markPushOpened = deed('push-opened', '', async ({ post }, deviceToken: string) =>
  post<unknown>(apiPath`/push/devices/${deviceToken}/opened`),
)
