/*
 * Decides which style of work a job posting belongs to and gives the texts and colour tone for
 * that style. A posting id goes through postingMode to a WorkMode, which jobModePresentation then
 * turns into translated texts. The two steps are separate because other code, such as the matching
 * of settlements, needs only the mode.
 */
import { reportDisplayGap } from '@/app/labels/display-gaps'
import type { EnumValue } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'

/**
 * Holds message keys, not texts, so that translation happens at each call and not once at load.
 * "as const" keeps the keys and tones as exact literals.
 */
const WORK_MODES = {
  performance: {
    kicker: 'dossier.job.mode_performance_kicker',
    mode: 'dossier.job.mode_performance_mode',
    pay: 'dossier.job.mode_performance_pay',
    tone: 'blue',
  },
  police: {
    kicker: 'dossier.job.mode_police_kicker',
    mode: 'dossier.job.mode_police_mode',
    pay: 'dossier.job.mode_police_pay',
    tone: 'red',
  },
  trader: {
    kicker: 'dossier.job.mode_trader_kicker',
    mode: 'dossier.job.mode_trader_mode',
    pay: 'dossier.job.mode_trader_pay',
    tone: 'yellow',
  },
  courier: {
    kicker: 'dossier.job.mode_courier_kicker',
    mode: 'dossier.job.mode_courier_mode',
    pay: 'dossier.job.mode_courier_pay',
    tone: 'green',
  },
  coach: {
    kicker: 'dossier.job.mode_coach_kicker',
    mode: 'dossier.job.mode_coach_mode',
    pay: 'dossier.job.mode_coach_pay',
    tone: 'green',
  },
  farmer: {
    kicker: 'dossier.job.mode_farmer_kicker',
    mode: 'dossier.job.mode_farmer_mode',
    pay: 'dossier.job.mode_farmer_pay',
    tone: 'green',
  },
  singer: {
    kicker: 'dossier.job.mode_singer_kicker',
    mode: 'dossier.job.mode_singer_mode',
    pay: 'dossier.job.mode_singer_pay',
    tone: 'green',
  },
  staff: {
    kicker: 'dossier.job.mode_staff_kicker',
    mode: 'dossier.job.mode_staff_mode',
    pay: 'dossier.job.mode_staff_pay',
    tone: 'yellow',
  },
  reporter: {
    kicker: 'dossier.job.mode_reporter_kicker',
    mode: 'dossier.job.mode_reporter_mode',
    pay: 'dossier.job.mode_reporter_pay',
    tone: 'blue',
  },
  renovator: {
    kicker: 'dossier.job.mode_renovator_kicker',
    mode: 'dossier.job.mode_renovator_mode',
    pay: 'dossier.job.mode_renovator_pay',
    tone: 'green',
  },
} as const

/**
 * Follows the table above: a mode added there becomes valid here at once.
 */
export type WorkMode = keyof typeof WORK_MODES

/**
 * The Record type requires a mode for each known posting id, so a new id in the enumeration fails
 * to compile until it is listed.
 */
const postingModes: Record<EnumValue<'JobPostingID'>, WorkMode> = {
  'job:service.cashier': 'performance',
  'job:service.pharmacist': 'performance',
  'job:service.waiter': 'performance',
  'job:service.chef_morning': 'performance',
  'job:service.chef_evening': 'performance',
  'job:service.chef_night': 'performance',
  'job:service.restaurant_buyer': 'performance',
  'job:service.restaurant_courier': 'courier',
  'job:service.police': 'police',
  'job:office.programmer': 'performance',
  'job:office.trader': 'trader',
  'job:medical.doctor': 'performance',
  'job:fitness.coach': 'coach',
  'job:agriculture.farmer': 'farmer',
  'job:creative.singer': 'singer',
  'job:media.reporter': 'reporter',
  'job:civil.renovator': 'renovator',
  'job:player.chef': 'staff',
  'job:player.bartender': 'staff',
  'job:player.furniture_maker': 'staff',
  'job:player.barber': 'staff',
  'job:player.buyer': 'staff',
}
/**
 * A Map accepts any string, and unlike a plain object it finds nothing for inherited names such as
 * 'constructor'.
 */
const modes = new Map<string, WorkMode>(Object.entries(postingModes))

/**
 * An unknown id is reported and then treated as 'performance', so the display still works. It
 * therefore never counts as a staff job, and its settlements match by posting id alone.
 */
export function postingMode(postingId: string): WorkMode {
  const mode = modes.get(postingId)
  if (!mode) reportDisplayGap('job.posting_mode', postingId)
  return mode ?? 'performance'
}

export function jobModePresentation(workMode: WorkMode) {
  const { kicker, mode, pay, tone } = WORK_MODES[workMode]
  return { kicker: translate(kicker), mode: translate(mode), pay: translate(pay), tone }
}
