/** Where a world's players meet: a picture and a link, set by operators and shown to whoever enters. */
import { refuse } from '../../ground/refusal'
import { refuseField } from '../../ground/request-fields'
import type { World } from '../../memory'
import { worldOf, type Town } from '../../town'
import type { Call, Operations, WholeAnswer } from '../operation'

const PICTURES = '/api/community-pictures/'

/** Replaces the picture. Deletes the old one after the new address is saved, so that a crash can't break the link. */
async function showPicture(town: Town, world: World, name?: string) {
  const before = world.communityQr
  const address = (world.communityQr = name && PICTURES + name)
  await town.save()
  if (before) await town.uploads.drop(before.replace(PICTURES, ''))
  return { community_group_qr_url: address ?? null }
}

export const openCommunity: Operations<Call> = {
  'GET /community-pictures/{name}': async ({ town, path }): Promise<WholeAnswer> => {
    const { bytes, type } =
      (await town.uploads.read(path.name!)) ?? refuse(404, 'This picture is gone.', '这张图片已经不在了。')
    const headers = { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff', 'Cache-Control': 'max-age=86400' }
    return (response) => void response.writeHead(200, headers).end(bytes)
  },
}

export const community: Operations = {
  'PUT /admin/worlds/{world_id}/community-group-qr': async ({ town, path, file }) => {
    const world = worldOf(town, path.world_id!)
    return showPicture(town, world, await town.uploads.keep(file ?? refuseField('file')))
  },

  'DELETE /admin/worlds/{world_id}/community-group-qr': ({ town, path }) =>
    showPicture(town, worldOf(town, path.world_id!)),

  'PUT /admin/worlds/{world_id}/community-link': ({ town, path, body }) => {
    const world = worldOf(town, path.world_id!)
    const url = body.text('url', 500).trim()
    if (!/^https:\/\//i.test(url) || !URL.canParse(url))
      refuse(400, 'The link must begin with https://.', '链接必须以 https:// 开头。')
    world.communityLink = url
    return { community_link_url: url }
  },

  'DELETE /admin/worlds/{world_id}/community-link': ({ town, path }) => {
    delete worldOf(town, path.world_id!).communityLink
    return { community_link_url: null }
  },
}
