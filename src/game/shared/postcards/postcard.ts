/*
 * Turns a postcard record from the phone's API into what the export draws: absolute picture
 * addresses, the place of the mood's icon in the bubble sheet, and texts with defaults for missing
 * ones.
 */
import type { PostcardMediaData } from '@/app/api/phone-records'
import { translate } from '@/app/messages/catalogue'
import { absoluteUrl } from '@/app/native/shell'
import { emoteBubbleFrames } from '@/game/sprites/animations/bubbles-and-cart'
import { assetAddress } from '@/game/sprites/asset-images'

export interface Postcard {
  photoUrl: string
  stamp: { sheetUrl: string; x: number; y: number } // x, y: where the mood's icon begins in the sheet
  sceneLabel: string
  text: string
  signature: string
  senderName: string
  mediaId?: number | null
}

/**
 * One cell without the rim on both sides: 32 − 2 × 5.
 */
export const MOOD_SIZE = 22
const CELL = 32
const BUBBLE_RIM = 5 // the width of the speech bubble's outline, which the stamp leaves out
const CELLS_A_ROW = 10
/**
 * A Map finds only the listed moods, so a name such as `constructor` also falls back to the note.
 */
const MOOD_FRAMES = new Map(Object.entries(emoteBubbleFrames))

export function postcardOf({ url, media_id, metadata }: PostcardMediaData, name: string): Postcard {
  // Only the mood's first frame is used. Frame 23 lies in column 3, row 2, so x = 101 and y = 69.
  const [frame = 0] = MOOD_FRAMES.get(metadata.mood_icon) ?? emoteBubbleFrames.note
  return {
    photoUrl: absoluteUrl(url),
    stamp: {
      sheetUrl: assetAddress('ui/bubbles_32x32.png'),
      x: (frame % CELLS_A_ROW) * CELL + BUBBLE_RIM,
      y: Math.floor(frame / CELLS_A_ROW) * CELL + BUBBLE_RIM,
    },
    sceneLabel: metadata.scene_action_label || translate('phone.postcard.default_scene'),
    text: metadata.text || '',
    signature: translate('phone.postcard.signature', { name }),
    senderName: name,
    mediaId: media_id,
  }
}
