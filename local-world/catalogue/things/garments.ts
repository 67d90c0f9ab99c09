/** All garments: one for each outfit in which a resident can be drawn, in each of its colours. */
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { fill, say, type Pair } from '../../ground/words'
import type { Item } from './item'

/** One row for each `outfit_style`, beginning with style 1. */
const STYLES: [price: number, name: Pair][] = [
  [40, say('Hoodie and jeans', '卫衣牛仔裤')],
  [120, say('Suit and tie', '西装')],
  [50, say('Summer dress', '夏日连衣裙')],
  [45, say('Dungarees', '背带裤')],
  [50, say('Striped top and skirt', '条纹衫百褶裙')],
  [45, say('Kitchen whites', '厨师服')],
  [40, say('Football kit', '球衣')],
  [110, say('Fur-trimmed coat', '毛领大衣')],
  [35, say('Cosy pyjamas', '绒睡衣')],
  [35, say("Shopkeeper's apron", '店员围裙')],
  [60, say('Denim jacket', '牛仔夹克')],
  [150, say('Evening gown', '晚礼服')],
  [45, say('School uniform', '校服')],
  [30, say('Tee and shorts', 'T恤短裤')],
  [60, say("Doctor's coat", '白大褂')],
  [70, say("Officer's uniform", '警服')],
  [35, say("Builder's vest", '工装背心')],
  [45, say('Tracksuit', '运动服')],
  [55, say('Raincoat and wellies', '雨衣雨靴')],
  [55, say('Check shirt and boots', '格子衫短靴')],
  [80, say('Yukata', '浴衣')],
  [65, say('Jumper and scarf', '花毛衣配围巾')],
  [110, say('Biker jacket', '机车夹克')],
  [70, say('Cardigan and pencil skirt', '开衫铅笔裙')],
  [100, say('Trench coat', '风衣')],
  [35, say('Beach shirt', '沙滩衬衫')],
  [75, say('Tutu', '芭蕾舞裙')],
  [90, say('New year jacket', '新年棉袄')],
  [60, say('Poncho', '斗篷')],
  [95, say('Waistcoat and bow tie', '马甲领结')],
  [240, say('Ball gown', '舞会礼裙')],
  [240, say('Velvet tailcoat', '丝绒燕尾服')],
  [35, say('Bathrobe', '浴袍')],
]

/**
 * The two numbers that identify a garment. Both count from 1, and an Appearance can be passed
 * wherever an Outfit is expected.
 */
type Outfit = Pick<Appearance, 'outfit_style' | 'outfit_variant'>

/**
 * The style comes first, then the colour: garment(11, 1) is tpl:clothing.outfit_11_1, the denim
 * jacket in its first colour.
 */
export const garment = (style: number, colour: number) => `tpl:clothing.outfit_${style}_${colour}`
export const garmentOf = ({ outfit_style, outfit_variant }: Outfit) => garment(outfit_style, outfit_variant)

/**
 * The placeholders are named because the two languages use them in opposite order.
 */
const DESCRIPTION = say(
  'Colour {colour} of the {colours} that it comes in.',
  '共 {colours} 种配色，这是第 {colour} 种。',
)

/**
 * Pairs the row at each index of STYLES with the outfit at the same index of the appearance
 * catalogue, and makes one garment for each of its variants. STYLES must not be longer than the
 * catalogue's list, or reading variants throws on loading; an outfit without a row gets no
 * garment.
 */
export const CLOTHES: Record<string, Item> = Object.fromEntries(
  STYLES.flatMap(([price, name], index) =>
    appearanceCatalog.outfits[index]!.variants.map((_, colour, { length }): [string, Item] => {
      // Array indexes start at 0, styles and variants at 1.
      const outfit: Outfit = { outfit_style: index + 1, outfit_variant: colour + 1 }
      const description = fill(DESCRIPTION, { colour: String(colour + 1), colours: String(length) })
      // The facts carry the same two numbers as the id, so the outfit can be read from the item
      // without parsing its id.
      return [garmentOf(outfit), { name, description, type: 'clothing', price, facts: outfit }]
    }),
  ),
)

/** The garments that residents sew at the tailor's, one after another. */
export const SEWN_GARMENTS = [
  garment(11, 1),
  garment(22, 2),
  garment(25, 1),
  garment(20, 1),
  garment(26, 2),
  garment(29, 1),
]
