/** The furniture that residents can have. The code in art/furniture/ draws its pictures. */
import { say, type Pair } from '../../ground/words'
import { shelve } from './item'

/**
 * The values of a row are told apart by position alone. Price and warmth are both numbers, so the
 * compiler would not notice if they were swapped: the rug costs 150 and has a warmth of 8.
 */
const PIECES: Record<string, [price: number, warmth: number, name: Pair, description: Pair]> = {
  bedroom_rug: [90, 6, say('Bedroom rug', '卧室地毯'), say('For the first step of the day.', '接住每天的第一步。')],
  rug: [150, 8, say('Living room rug', '客厅地毯'), say('Ties the room together.', '有了它，屋子才像个整体。')],
  narrow_rug: [80, 5, say('Narrow rug', '窄地毯'), say('Fits where nothing else does.', '别的放不下，它放得下。')],
  red_rug: [100, 6, say('Red rug', '红地毯'), say('Every homecoming a premiere.', '每次回家都像首映。')],
  brown_rug: [90, 6, say('Brown rug', '棕色地毯'), say('Forgives coffee.', '不怕洒咖啡。')],
  large_brown_rug: [220, 10, say('Large brown rug', '棕色大地毯'), say('Takes two to unroll.', '得两个人才铺得开。')],
  wall_picture: [60, 4, say('Picture', '挂画'), say('A window that needs no cleaning.', '一扇不用擦的窗。')],
  nightstand: [70, 3, say('Nightstand', '床头柜'), say('Holds three books, all begun.', '放着三本都只开了头的书。')],
  gray_nightstand: [70, 3, say('Grey nightstand', '灰色床头柜'), say('Quiet, even its drawer.', '连抽屉都很安静。')],
  display_cabinet: [210, 7, say('Display cabinet', '展示柜'), say('For the good cups.', '放舍不得用的杯子。')],
  wardrobe: [200, 5, say('Wardrobe', '衣柜'), say('Full, and nothing to wear.', '满满当当，就是没衣服穿。')],
  glass_wardrobe: [260, 7, say('Glass wardrobe', '玻璃衣柜'), say('Makes folding a duty.', '逼着人把衣服叠好。')],
  table_lamp: [50, 4, say('Table lamp', '台灯'), say('A small circle of evening.', '一小圈傍晚。')],
  jointed_lamp: [60, 4, say('Jointed lamp', '折臂灯'), say('Reads over your shoulder.', '总凑过来一起看书。')],
  floor_lamp: [90, 5, say('Floor lamp', '落地灯'), say('Waits up for you.', '多晚都等你回来。')],
  potted_plant: [45, 5, say('Potted plant', '盆栽'), say('Wants water on Sundays.', '每周日要浇水。')],
  round_plant: [55, 5, say('Clipped tree', '球形绿植'), say('Has its hair cut monthly.', '每月理一次发。')],
  bonsai: [120, 6, say('Bonsai', '盆景'), say('Older than the house.', '比这栋楼还年长。')],
  coffee_table: [110, 4, say('Coffee table', '茶几'), say('At the exact height of a shin.', '高度正好撞到小腿。')],
  side_table: [60, 3, say('Side table', '边几'), say('Where the keys should be.', '钥匙本该在这儿。')],
  decorative_table: [130, 4, say('Console table', '装饰桌'), say('Strong enough for fish.', '放得稳一缸鱼。')],
  decorative_chair: [100, 4, say('Armchair', '装饰椅'), say('The cat has booked it.', '已经被猫预订了。')],
  aquarium: [240, 9, say('Aquarium', '鱼缸'), say('A small city to watch.', '一座可以看很久的小城。')],
}

/**
 * Used both to build the ids and to cut them down to row keys again, so that the two directions
 * always agree.
 */
const PREFIX = 'tpl:furniture.'

/**
 * Skips the second value of each row, because an Item has no field for warmth. It stays in PIECES,
 * where warmthOf finds it.
 */
export const FURNITURE = shelve(PREFIX, PIECES, ([price, , name, description]) => ({
  name,
  description,
  type: 'furniture',
  price,
}))

/**
 * Takes a full item id, removes as many characters as the prefix has, and looks up the rest:
 * tpl:furniture.rug becomes rug and gives 8. If the rest is no key in PIECES, the result is 0
 * rather than an error, so other items can be passed too: tpl:ingredient.egg leaves .egg and gives
 * 0.
 */
export const warmthOf = (item: string): number => PIECES[item.slice(PREFIX.length)]?.[1] ?? 0
