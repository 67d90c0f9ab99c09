import type { PlayerConversation } from '@/app/api/player'

/** If a request gets no answer, the client reads the conversation, to see whether the request took effect. */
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
