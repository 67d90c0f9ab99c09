/** The views of the pictures page. New pictures appear by themselves, because the views read existing catalogues. */
import { CARDS, FURNITURE, PROPS } from '../../../art/sheets'
import { stills, type Shelf } from '../part'
import { animals, farm } from './farm'
import { entrance, icons } from './interface'
import { faces, residents, wardrobe } from './residents'
import { scene } from './scene'

export const VIEWS: Record<string, () => Shelf[]> = {
  residents,
  wardrobe,
  portraits: faces,
  animals,
  farm,
  scene,
  furniture: () => [{ title: 'Furniture', ground: 'floor', items: stills(FURNITURE) }],
  'city-map': () => [{ title: 'City map', ground: 'grass', items: stills(PROPS) }],
  cards: () => [{ title: 'Cards', ground: 'leather', items: stills(CARDS) }],
  icons,
  entrance,
}
