/** What the city knows of itself. */
import type { MarketSnapshot } from '@/app/api/city'
import { gameTime } from '../life/game-time'
import { relationships } from '../readings/circles'
import { recap } from '../readings/recap'
import type { Operations } from './operation'

export const cityViews: Operations = {
  'GET /game/recap': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return recap(world, resident)
  },

  'GET /game/market': ({ query, watched }): MarketSnapshot => {
    // The role only determines which world's clock gives the day number. All other fields are
    // constants for an empty market, so no trade changes them.
    const { world } = watched(query.text('role_id'))
    return {
      day_number: gameTime(world.time).day_number,
      days: [],
      rows: [],
      merchants: [],
      real_stock: null,
      system_supermarket_enabled: false,
      catalog_updated_at: '',
      history_day: null,
      history_updated_at: null,
    }
  },

  'GET /game/relationship-map': ({ query, watched }) => {
    // This operation reads `viewer_role_id`, unlike the others here, which read `role_id`.
    const { world } = watched(query.text('viewer_role_id'))
    return relationships(world)
  },

  'GET /game/map/presences': ({ query, watched }) => {
    const { world } = watched(query.text('role_id'))
    // Includes the asking resident too. Somebody crossing the city appears in the district they
    // left, because `place` keeps that id until they arrive.
    const all = Object.values(world.residents)
    return {
      presences: Object.fromEntries(all.map(({ id, place, name, gender }) => [id, { place_id: place, name, gender }])),
    }
  },
}
