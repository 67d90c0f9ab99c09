/** The kinds of work: the keys of their texts, and their colour. */
export const WORK_MODES = {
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

export type WorkMode = keyof typeof WORK_MODES
