/** Collectible cards: what is printed on them. */
import { assetAddress } from '@/game/sprites/asset-images'

export const cardBackUrl = assetAddress('cards/card-back.png')

/** A card's template id is `tpl:card.<set>.<card>`. */
export function cardArtUrl(templateId: string): string {
  const [, set = '', card = ''] = templateId.split('.').map(encodeURIComponent)
  return assetAddress(`cards/${set}/${card}.png`)
}

/** In a bag the name says that it is a card; on the card it need not. */
export const cardName = (itemName: string): string => itemName.replace(/^(卡牌·|Card · )/, '')
