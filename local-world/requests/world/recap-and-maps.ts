/*
 * Answers with a resident's recap, its relationship map, and where the residents of its city are.
 * The resident and its world come from `watched` each time.
 */
import { relationships } from '../../state/people/relationship-map'
import { recap } from '../../state/story/recap'
import type { Operations } from '../operation'

export const cityViews: Operations = {
  'GET /game/recap': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return recap(world, resident)
  },

  'GET /game/relationship-map': ({ query, watched }) => {
    const { world, resident } = watched(query.text('viewer_role_id'))
    // Accepts only the viewer's own city; the value itself isn't needed afterwards.
    query.oneOf('world_id', [world.id])
    return relationships(world, resident)
  },

  'GET /game/map/presences': ({ query, watched }) => {
    const { world } = watched(query.text('role_id'))
    const all = Object.values(world.residents)
    return {
      presences: Object.fromEntries(all.map(({ id, place, name, gender }) => [id, { place_id: place, name, gender }])),
    }
  },
}
