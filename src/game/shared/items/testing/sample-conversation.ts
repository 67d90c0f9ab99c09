import type { PlayerConversation } from '@/app/api/player'

/** It is read before and after whatever leaves a trace in it. */
export const CONVERSATION = '/game/player/conversation'

export const sampleConversation =
  (changes: Partial<PlayerConversation> = {}) =>
  (): PlayerConversation => ({
    messages: [],
    pending_gifts: [],
    declutter_requests: [],
    calls: [],
    sticky_notes: [],
    interactions: [],
    ...changes,
  })
