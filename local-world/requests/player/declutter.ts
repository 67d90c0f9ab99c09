/** A player asks its resident to get rid of things. */
import { runningOf } from '../../backend'
import { askToDeclutter, declutterQuota } from '../../state/player/declutter'
import type { Operations } from '../operation'

/**
 * Asking only files a request and returns its id; the resident's answer comes later, as the city
 * runs.
 */
export const declutter: Operations = {
  'GET /game/player/declutter-quota': ({ query, watched }) => declutterQuota(watched(query.text('role_id')).resident),

  'POST /game/player/declutter': ({ backend, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    const kind = body.oneOf('kind', ['clothing', 'song', 'recipe', 'drink'])
    // A target named twice counts once.
    const targets = [...new Set(body.texts('target_ids'))]
    // The request goes to the stage of the running city, where the resident acts.
    return { request_id: askToDeclutter(runningOf(backend, world).stage, resident, kind, targets) }
  },
}
