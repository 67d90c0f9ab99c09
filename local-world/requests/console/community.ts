/**
 * The QR code and the link to the group in which a world's players meet outside the game. Operators set both, and the
 * game shows them to players who enter the world.
 */
import { worldOf, type Backend } from '../../backend'
import { refuse } from '../../ground/refusal'
import { refuseField } from '../../ground/request-fields'
import type { World } from '../../memory'
import type { Call, Operations, WholeAnswer } from '../operation'

const PICTURES = '/api/community-pictures/'

/** Deletes the old picture only after the new address is saved, so that a crash can't break the link. */
async function showPicture(backend: Backend, world: World, name?: string) {
  const before = world.communityQr
  const address = (world.communityQr = name && PICTURES + name)
  await backend.save()
  if (before) await backend.uploads.drop(before.replace(PICTURES, ''))
  return { community_group_qr_url: address ?? null }
}

export const openCommunity: Operations<Call> = {
  'GET /community-pictures/{name}': async ({ backend, path }): Promise<WholeAnswer> => {
    const { bytes, type } =
      (await backend.uploads.read(path.name!)) ?? refuse(404, 'This picture is gone.', '这张图片已经不在了。')
    const headers = { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff', 'Cache-Control': 'max-age=86400' }
    return (response) => void response.writeHead(200, headers).end(bytes)
  },
}

export const community: Operations = {
  'PUT /admin/worlds/{world_id}/community-group-qr': async ({ backend, path, file }) => {
    const world = worldOf(backend, path.world_id!)
    return showPicture(backend, world, await backend.uploads.keep(file ?? refuseField('file')))
  },

  'DELETE /admin/worlds/{world_id}/community-group-qr': ({ backend, path }) =>
    showPicture(backend, worldOf(backend, path.world_id!)),

  'PUT /admin/worlds/{world_id}/community-link': ({ backend, path, body }) => {
    const world = worldOf(backend, path.world_id!)
    const url = body.text('url', 500).trim()
    if (!/^https:\/\//i.test(url) || !URL.canParse(url))
      refuse(400, 'The link must begin with https://.', '链接必须以 https:// 开头。')
    world.communityLink = url
    return { community_link_url: url }
  },

  'DELETE /admin/worlds/{world_id}/community-link': ({ backend, path }) => {
    delete worldOf(backend, path.world_id!).communityLink
    return { community_link_url: null }
  },
}
