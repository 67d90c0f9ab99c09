/** Push notifications. This backend sends none, so it doesn't store the devices that register for them. */
import { DONE, type Operations } from '../operation'

export const push: Operations = {
  'POST /push/devices': () => DONE,
  'POST /push/devices/{token}/opened': () => DONE,
}
