/** How each kind of shared context and interaction is shown: its sprite, colour and renderer. */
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

export const look = (sprite: string, color: string, tone: PhaseTone, rendererKind: RendererKind): PhaseLook => ({
  sprite,
  color,
  tone,
  rendererKind,
})

export const GENERAL = look('general', '--px-text-dim', 'event', 'event_general')

const SHARED_CONTEXTS: Record<string, PhaseLook> = {
  songwriting: look('songwriting', '--px-cream', 'activity', 'invite'),
  bar_concert: look('singer', '--px-cream', 'activity', 'invite'),
  haircut: look('haircut', '--px-cream', 'activity', 'invite'),
  conversation: look('dialogue', '--px-blue', 'dialogue', 'dialogue'),
  phone_call: look('phone', '--px-blue', 'dialogue', 'dialogue'),
  player_call: look('phone', '--px-blue', 'dialogue', 'dialogue'),
  feast: look('feast', '--px-green', 'feast', 'feast'),
  feast_dining: look('feast', '--px-green', 'feast', 'feast'),
  invite_out: look('invite', '--px-cream', 'social', 'invite'),
  sparring: look('combat', '--px-yellow', 'combat', 'invite'),
  add_friend: look('friend', '--px-blue', 'social', 'invite'),
  confess: look('confess', '--px-red', 'combat', 'invite'),
  trade: look('coin', '--px-cream', 'exchange', 'exchange'),
  give: look('gift', '--px-green', 'exchange', 'exchange'),
  borrow: look('coin', '--px-yellow', 'exchange', 'exchange'),
  crime_encounter: look('confess', '--px-red', 'combat', 'invite'),
  police_arrest: look('confess', '--px-red', 'combat', 'invite'),
  brawl: look('combat', '--px-red', 'combat', 'invite'),
  consultation: look('dialogue', '--px-green', 'dialogue', 'dialogue'),
  gym_pitch: look('dialogue', '--px-yellow', 'dialogue', 'dialogue'),
  gym_lesson: look('combat', '--px-green', 'activity', 'invite'),
  interview: look('dialogue', '--px-blue', 'dialogue', 'dialogue'),
  article_writing: look('study', '--px-cream', 'activity', 'invite'),
}

const INTERACTIONS: Record<string, PhaseLook> = {
  phone: look('phone_op', '--px-blue', 'phone', 'phone_interaction'),
  store: look('coin', '--px-yellow', 'commerce', 'tool'),
  stall: look('coin', '--px-yellow', 'commerce', 'tool'),
  npc: look('dialogue', '--px-text-dim', 'event', 'tool'),
  restaurant: look('restaurant', '--px-yellow', 'feast', 'tool'),
  bar: look('drink', '--px-yellow', 'feast', 'tool'),
  kitchen: look('feast', '--px-yellow', 'feast', 'tool'),
  package: look('bag', '--px-cream', 'event', 'tool'),
  wardrobe: look('cabinet', '--px-cream', 'event', 'tool'),
  washing_machine: look('washer', '--px-blue', 'event', 'tool'),
  computer: look('computer', '--px-blue', 'event', 'tool'),
  farming: look('farm', '--px-green', 'event', 'tool'),
  role: look('dialogue', '--px-text-dim', 'event', 'tool'),
}

export const sharedContextMeta = (type: string | null | undefined): PhaseLook =>
  rowOf(SHARED_CONTEXTS, type, 'feed.shared_context_meta') ?? GENERAL

export const interactionMeta = (type: string | null | undefined): PhaseLook =>
  rowOf(INTERACTIONS, type, 'feed.interaction_meta') ?? { ...GENERAL, rendererKind: 'tool' }
