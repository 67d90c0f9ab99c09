/** The app's notifications. This city sends none, so it keeps no devices. */
import { DONE, type Operations } from '../operation'

export const push: Operations = {
  'POST /push/devices': () => DONE,
  'POST /push/devices/{token}/opened': () => DONE,
}
