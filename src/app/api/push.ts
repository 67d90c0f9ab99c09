import { apiClient } from './api-client'
import { apiPath } from './api-path'

export const registerPushDevice = (deviceToken: string, appBuild: string) =>
  apiClient.post<unknown>('/push/devices', { platform: 'ios', device_token: deviceToken, app_build: appBuild })

export const markPushOpened = async (deviceToken: string) =>
  apiClient.post<unknown>(apiPath`/push/devices/${deviceToken}/opened`)
