/** Example beats, one for each kind. If a place lacks the pose or the partner, change it in the page's text field. */
import type { Beat, BeatAnchor, BeatBody, SceneDialogue } from '@/game/core/playback/beats'
import { viewerId } from './studio-world'

/**
 * Only the viewer is in the audience, whoever speaks.
 */
export const line = (speaker_id: string, text: string, tone: SceneDialogue['tone'] = 'speech'): Beat => ({
  dialogue: { speaker_id, text, tone, audience: { kind: 'role_ids', role_ids: [viewerId] } },
})

const pose = (id: string): BeatAnchor => ({ kind: 'pose', id })
/**
 * The beats that run to this actor or give it a gift need a resident with the id `r1` in the
 * scene.
 */
const neighbour: BeatAnchor = { kind: 'actor', actor_id: 'r1' }
/**
 * Wraps one body in a list, because a sample is a list of beats. It lasts three seconds unless
 * told otherwise.
 */
const lasting = (body: BeatBody, duration_ms = 3000): Beat[] => [{ body, duration_ms }]
/**
 * These actions need no other field, so their samples can be generated. `as const` keeps the
 * literal names, which the type of a body asks for.
 */
const PLAIN = ['idle', 'sit', 'sleep', 'wash', 'bathe', 'soak', 'attack', 'hurt', 'faint', 'punch', 'stab'] as const

/**
 * The keys are names for a person to choose from, and brackets tell which place or clothes the
 * sample needs. The beats of a list follow one another: `phone` takes the phone out, holds it and
 * puts it away. The route of `jog` and the poses of `basketball` and `pool exit` are ids of
 * particular maps, so these samples don't carry over to other places. `traveling` starts at
 * progress 0 with 16 seconds left, between two district ids that `equippedPlaces` forms.
 */
export const sampleBeats: Record<string, Beat[]> = {
  walk: [{ body: { action: 'walk', to_anchor: { kind: 'spawn' } } }],
  run: [{ body: { action: 'run', to_anchor: neighbour } }],
  push_cart: [{ body: { action: 'push_cart', to_anchor: { kind: 'spawn' } } }],
  speech: [line(viewerId, 'Somebody left a whole pumpkin in my cart.')],
  thought: [line(viewerId, '她一早上都留着那张桌子。', 'thought')],
  sms: [line(viewerId, 'Go on, the ferns can wait.', 'sms')],
  emote: [{ bubble: { icon: 'heart' }, duration_ms: 2000 }],
  float_text: [{ bubble: { text: '-$12', float_up: true } }],
  toast: [{ toast: { text: 'Wages have come: $84', importance: 'key' } }],
  ...Object.fromEntries(PLAIN.map((action) => [action, lasting({ action })])),
  eat: lasting({ action: 'eat', item_id: 'apple' }),
  read: lasting({ action: 'read' }),
  pickup: [{ body: { action: 'pickup', item_id: 'apple' } }],
  gift: [{ body: { action: 'gift', receiver_actor_id: 'r1', item_id: 'gift_box' } }],
  phone: (['out', 'loop', 'away'] as const).map((phone_phase) => ({ body: { action: 'phone', phone_phase } })),
  work: lasting({ action: 'work', work_kind: 'guitar' }),
  workout: lasting({ action: 'workout', workout_kind: 'weights' }),
  'jog (park)': lasting(
    {
      action: 'jog',
      route: [0, 1, 2, 3, 4, 5, 6, 7].map((n) => ({ kind: 'target', id: `jog_${n}` })),
      route_offset: 0,
    },
    12_000,
  ),
  'basketball (park)': lasting(
    { action: 'basketball', at: pose('hoop_0'), rim: { x: 662, y: 372 }, hoop_depth: 456 },
    8000,
  ),
  'pool exit (pool)': [{ body: { action: 'pool', phase: 'exit', at: pose('swim_0_0') } }],
  'farm_work (farm clothes)': lasting({ action: 'farm_work', operation: 'water' }),
  'fishing (farm clothes)': (['throw', 'wait', 'pull', 'caught'] as const).map((phase) => ({
    body: { action: 'fishing', phase },
  })),
  'traveling (world_map)': [
    {
      body: {
        action: 'traveling',
        from_place_id: 'place:residential',
        to_place_id: 'place:office',
        progress: 0,
        remaining_ms: 16_000,
      },
    },
  ],
}
