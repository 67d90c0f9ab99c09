/**
 * A higher depth is drawn over a lower one. The depth of a map object or an actor is the y at which it stands, plus the
 * `delta` that the map may set.
 */
export const depths = {
  background: 0,
  foreground: 8999, // under the tint, so that treetops don't shine at night
  tint: 9000, // the light of the time of day
  lamps: 9050,
  stageLights: 9100,
  weather: 9500,
  mapLabels: 9600, // district names and the arrow over a destination, easy to see by night too
  mapFrame: 9999.5, // hides everything beyond the map, except what floats around actors
} as const

/** What floats around an actor: above every layer of the map, and never tinted. */
export const decorationDepths = {
  ITEM_ICON: 10_000,
  NAME_LABEL: 10_001,
  STATUS_BADGE: 10_002, // the badge's progress bar
  STATUS_BADGE_ICON: 10_003,
  BUBBLE_BASE: 10_004,
  BUBBLE_ICON: 10_005,
  FLOAT_TEXT: 10_006,
  SPEECH_BUBBLE: 10_007,
  SPEAKER_NAME: 10_008,
} as const
