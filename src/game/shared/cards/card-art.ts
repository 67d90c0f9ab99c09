import { assetAddress } from '@/game/sprites/asset-images'

export const cardBackUrl = assetAddress('cards/card-back.png')

/** The URL of a card's picture. The template id has the form `tpl:card.<set>.<card>`. */
export function cardArtUrl(templateId: string): string {
  const [, set = '', card = ''] = templateId.split('.').map(encodeURIComponent)
  return assetAddress(`cards/${set}/${card}.png`)
}

/** Removes "Card · " from the start of an item's name: the card itself doesn't need it. */
export const cardName = (itemName: string): string => itemName.replace(/^(卡牌·|Card · )/, '')
