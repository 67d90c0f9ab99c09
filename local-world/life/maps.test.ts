// @vitest-environment node
import { expect, test, vi } from 'vitest'
import type { VisualState } from '@/game/core/playback/records'
import { startDays } from './days'
import { livedInWorld } from './founding'
import { DAY } from './game-time'
import type { Spot } from './maps'

const spot = (kind: Spot['kind'], name: string, ...capabilities: string[]): Spot => ({
  kind,
  name,
  x: name.length * 40,
  y: 200,
  capabilities,
  direction: 'down',
})

vi.mock('./maps', () => ({
  spotsOf: (map: string): Spot[] => [
    spot('spawn', ''),
    spot('transition', 'street'),
    spot('target', 'middle'),
    spot('pose', 'chair_0', 'eat', 'rest'),
    spot('pose', 'chair_1', 'eat', 'rest', 'read'),
    spot('pose', 'counter', 'checkout', 'cook', 'computer'),
    ...(map.startsWith('unit_') ? ['bedroom_01.bed', 'bedroom_02.bed'].map((bed) => spot('pose', bed, 'sleep')) : []),
  ],
}))

test('residents use what the maps name: their own bed, the counter, and no seat that is taken', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const standing = new Map<string, VisualState>()
  const used = new Set<string>()
  const days = startDays(
    {
      world,
      tell(change) {
        if (change.kind !== 'visual') return
        for (const [id, state] of Object.entries(change.payload.end_states ?? {})) {
          standing.set(id, state)
          const { body, scene } = state
          if (!body || !('at' in body) || body.at?.kind !== 'pose') continue
          const pose = body.at.id
          used.add(`${body.action} ${pose}`)
          const others = [...standing].filter(([other, { scene: there }]) => other !== id && there === scene)
          expect(others.map(([, { body: held }]) => held && 'at' in held && held.at)).not.toContainEqual(body.at)
          if (body.action === 'sleep') expect(pose).toBe(`${world.residents[id]!.bedroom}.bed`)
        }
      },
    },
    (error) => {
      throw error
    },
  )
  days.until(world.time + 2 * DAY)
  expect([...used]).toEqual(
    expect.arrayContaining(['sleep bedroom_01.bed', 'sleep bedroom_02.bed', 'work counter', 'eat chair_0']),
  )
})
