/*
 * Finds the pictures of cards and shortens their names for display.
 */
import { assetAddress } from '@/game/sprites/asset-images'

export const cardBackUrl = assetAddress('cards/card-back.png')

/** `templateId` has the form `tpl:card.<set>.<card>`. */
export function cardArtUrl(templateId: string): string {
  // `tpl:card.cats.a` leads to `cards/cats/a.png`. Each part is encoded, so that special
  // characters can't break the path.
  const [, set = '', card = ''] = templateId.split('.').map(encodeURIComponent)
  return assetAddress(`cards/${set}/${card}.png`)
}

/**
 * Strips the prefix of either language, and only at the start.
 */
export const cardName = (itemName: string): string => itemName.replace(/^(卡牌·|Card · )/, '')
