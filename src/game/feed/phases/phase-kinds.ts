/** How the feed shows a phase of an event: sprite, colour and renderer, by `context_type` or `interaction_type`. */
import { rowOf } from '../unknown-values'

export type PhaseTone =
  'dialogue' | 'feast' | 'commerce' | 'social' | 'exchange' | 'phone' | 'activity' | 'combat' | 'event'

export type RendererKind =
  | 'dialogue'
  | 'feast'
  | 'invite'
  | 'exchange'
  | 'event_general'
  | 'phone_interaction'
  | 'commerce'
  | 'tool'
  | 'activity'
  | 'fallback'

export interface PhaseLook {
  sprite: string
  color: string // a CSS variable's name
  tone: PhaseTone
  rendererKind: RendererKind
}

export const createLook = (sprite: string, color: string, tone: PhaseTone, rendererKind: RendererKind): PhaseLook => ({
  sprite,
  color,
  tone,
  rendererKind,
})

export const GENERAL = createLook('general', '--px-text-dim', 'event', 'event_general')

const SHARED_CONTEXTS: Record<string, PhaseLook> = {
  songwriting: createLook('songwriting', '--px-cream', 'activity', 'invite'),
  bar_concert: createLook('singer', '--px-cream', 'activity', 'invite'),
  haircut: createLook('haircut', '--px-cream', 'activity', 'invite'),
  conversation: createLook('dialogue', '--px-blue', 'dialogue', 'dialogue'),
  phone_call: createLook('phone', '--px-blue', 'dialogue', 'dialogue'),
  player_call: createLook('phone', '--px-blue', 'dialogue', 'dialogue'),
  feast: createLook('feast', '--px-green', 'feast', 'feast'),
  feast_dining: createLook('feast', '--px-green', 'feast', 'feast'),
  invite_out: createLook('invite', '--px-cream', 'social', 'invite'),
  sparring: createLook('combat', '--px-yellow', 'combat', 'invite'),
  add_friend: createLook('friend', '--px-blue', 'social', 'invite'),
  confess: createLook('confess', '--px-red', 'combat', 'invite'),
  trade: createLook('coin', '--px-cream', 'exchange', 'exchange'),
  give: createLook('gift', '--px-green', 'exchange', 'exchange'),
  borrow: createLook('coin', '--px-yellow', 'exchange', 'exchange'),
  crime_encounter: createLook('confess', '--px-red', 'combat', 'invite'),
  police_arrest: createLook('confess', '--px-red', 'combat', 'invite'),
  brawl: createLook('combat', '--px-red', 'combat', 'invite'),
  consultation: createLook('dialogue', '--px-green', 'dialogue', 'dialogue'),
  gym_pitch: createLook('dialogue', '--px-yellow', 'dialogue', 'dialogue'),
  gym_lesson: createLook('combat', '--px-green', 'activity', 'invite'),
  interview: createLook('dialogue', '--px-blue', 'dialogue', 'dialogue'),
  article_writing: createLook('study', '--px-cream', 'activity', 'invite'),
}

/** A phase with `commerce_lines` is shown as a receipt instead, except on the phone: see `phaseLook`. */
const INTERACTIONS: Record<string, PhaseLook> = {
  phone: createLook('phone_op', '--px-blue', 'phone', 'phone_interaction'),
  store: createLook('coin', '--px-yellow', 'commerce', 'tool'),
  stall: createLook('coin', '--px-yellow', 'commerce', 'tool'),
  npc: createLook('dialogue', '--px-text-dim', 'event', 'tool'),
  restaurant: createLook('restaurant', '--px-yellow', 'feast', 'tool'),
  bar: createLook('drink', '--px-yellow', 'feast', 'tool'),
  kitchen: createLook('feast', '--px-yellow', 'feast', 'tool'),
  package: createLook('bag', '--px-cream', 'event', 'tool'),
  wardrobe: createLook('cabinet', '--px-cream', 'event', 'tool'),
  washing_machine: createLook('washer', '--px-blue', 'event', 'tool'),
  computer: createLook('computer', '--px-blue', 'event', 'tool'),
  farming: createLook('farm', '--px-green', 'event', 'tool'),
  role: createLook('dialogue', '--px-text-dim', 'event', 'tool'),
}

export const sharedContextMeta = (type: string | null | undefined): PhaseLook =>
  rowOf(SHARED_CONTEXTS, type, 'feed.shared_context_meta') ?? GENERAL

export const interactionMeta = (type: string | null | undefined): PhaseLook =>
  rowOf(INTERACTIONS, type, 'feed.interaction_meta') ?? { ...GENERAL, rendererKind: 'tool' }
