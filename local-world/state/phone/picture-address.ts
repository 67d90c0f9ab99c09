/** A message's picture. It must load without a token, so its address carries a signature. */
import { createHmac } from 'node:crypto'
import type { MessageMedia } from '@/app/api/phone-records'
import type { Memory, World } from '../../memory'
import type { Picture } from '../player/reach-records'

export const signatureOf = ({ secret }: Memory, id: number | string, place: string): string =>
  createHmac('sha256', secret).update(`phone-media ${id} ${place}`).digest('base64url')

export function mediaOf(memory: Memory, { locale }: World, id: number, picture?: Picture): MessageMedia | null {
  if (!picture) return null
  const { place, postcard } = picture
  const query = new URLSearchParams({ place, signature: signatureOf(memory, id, place) })
  const url = `/api/game/phone-media/${id}/asset?${query}`
  if (!postcard) return { media_type: 'photo', url }
  const metadata = { text: postcard.text[locale], scene_action_label: postcard.label[locale], mood_icon: postcard.mood }
  return { media_type: 'postcard', media_id: id, url, metadata }
}
