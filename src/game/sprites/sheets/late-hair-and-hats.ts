/** If hair or accessories load slowly or fail, the resident is drawn without them, and they are added later. */
import { withinLimit } from '@/app/waiting/time-limit'
import { reportError } from '@/app/telemetry/crash-reports'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import type { Drawn, Sheet } from './sheet-compositor'

const CAN_FOLLOW = /\/(Hairstyles|Accessories)\//
const PATIENCE_MS = 1000 // how long to wait for hair and accessories
const NEXT_TRY_MS = 10_000

/** The event that a sheet sends when late layers have been added to it. */
export const REDRAWN = 'redrawn'

/** Draws a sheet with all its layers or, if that takes too long or fails, without those that can be added later. */
export async function drawInTime(
  urls: string[],
  draw: (urls: string[]) => Promise<Drawn>,
): Promise<{ sheet: Drawn; isWhole: boolean }> {
  const whole = draw(urls).then((sheet) => ({ sheet, isWhole: true }))
  const others = urls.filter((url) => !CAN_FOLLOW.test(url))
  if (others.length === urls.length) return whole
  try {
    return await withinLimit(PATIENCE_MS, () => whole)
  } catch {
    // The complete sheet takes too long, or has failed.
  }
  const part = draw(others).then((sheet) => ({ sheet, isWhole: false }))
  return Promise.race([whole.catch(() => part), part])
}

/** Draws the complete picture on `sheet`, in place of the incomplete one that the engine may already show. */
export async function putOnLater(
  key: string,
  sheet: Sheet,
  isWanted: () => boolean,
  drawWhole: () => Promise<Drawn>,
): Promise<void> {
  while (isWanted()) {
    try {
      const whole = await drawWhole()
      if (whole && whole !== 'page hidden') {
        const context = sheet.getContext('2d')
        context?.clearRect(0, 0, sheet.width, sheet.height)
        context?.drawImage(whole, 0, 0)
        sheet.dispatchEvent(new Event(REDRAWN))
        return
      }
    } catch (error) {
      if (!environmentKind(error)) return reportError(error, { stage: 'late_layer', errorClass: 'bug', tags: { key } })
    }
    await new Promise((resolve) => setTimeout(resolve, NEXT_TRY_MS))
  }
}
