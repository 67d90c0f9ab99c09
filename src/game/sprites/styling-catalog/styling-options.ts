/** The contents of the styling catalogue: all hairstyles, skin tones, eyes and accessories, with their colours. */
import type { Appearance } from '@/game/core/world/records'
import { portraitCatalog } from '../looks/appearance-catalogue'
import { hairstyleDescriptions, type LocalText } from '../looks/hairstyle-names'

/**
 * These names are also the keys of `options`, and `skin` and `eyes` must equal the field names in
 * `Appearance`.
 */
export type StylingPart = 'hair' | 'skin' | 'eyes' | 'accessory'

/**
 * One colour of an option. Skin tones and eyes have no colours of their own, so their single
 * variant repeats the option.
 */
interface StylingVariant {
  id: number // the resident's hair_variant or accessory_variant; if there is none, the option's id
  name: LocalText
}

/**
 * Only hairstyles bring a description. Every option for skin, eyes and accessories has at least
 * one variant, so a selection can always name both ids.
 */
export interface StylingOption {
  id: number
  name: LocalText
  description?: LocalText
  variants: StylingVariant[]
}

/**
 * The side from which a preview shows the resident, as chosen by `stylingPreviewView`.
 */
export type StylingView = 'portrait' | 'down' | 'up'

/**
 * Takes the English text first, although the object lists the Chinese one first.
 */
const text = (en: string, zh: string): LocalText => ({ zh, en })

export const stylingCatalogParts: { id: StylingPart; label: LocalText }[] = [
  { id: 'hair', label: text('Hair', '头发') },
  { id: 'skin', label: text('Skin tone', '肤色') },
  { id: 'eyes', label: text('Eyes', '眼睛') },
  { id: 'accessory', label: text('Accessories', '饰品') },
]

/**
 * Ids are positions counted from 1, so the order of the lists is data: a name inserted in the
 * middle would shift all later names to the wrong pictures.
 */
const numbered = (names: LocalText[]): StylingVariant[] => names.map((name, i) => ({ id: i + 1, name }))
/**
 * The option and its only variant share one id: "Pale pink" is option 2 with variant 2. The
 * selection skin/2/2 is therefore valid, and skin/2/1 is not.
 */
const single = (names: LocalText[]): StylingOption[] =>
  numbered(names).map((option) => ({ ...option, variants: [option] }))

/**
 * The position is the resident's `skin` number: "Ivory" is the sixth, the tone of
 * `stylingPreviewBase`.
 */
const SKINS = [
  text('Warm brown', '暖棕'),
  text('Pale pink', '浅粉'),
  text('Peach', '蜜桃'),
  text('Deep brown', '深棕'),
  text('Golden', '金黄'),
  text('Ivory', '象牙'),
  text('Warm orange', '暖橙'),
  text('Lavender', '淡紫'),
  text('Pale blue', '浅蓝'),
]
/**
 * The position is the resident's `eyes` number, from 1 for "Brown" to 7 for "Cyan".
 */
const EYES = [
  text('Brown', '棕色'),
  text('Green', '绿色'),
  text('Olive', '橄榄色'),
  text('Grey violet', '灰紫色'),
  text('Amber', '琥珀色'),
  text('Blue', '蓝色'),
  text('Cyan', '青蓝色'),
]

/** All accessories with their colours, in the order of the appearance catalogue. */
const ACCESSORIES: [name: LocalText, ...colours: LocalText[]][] = [
  [
    text('Ladybug decoration', '瓢虫装饰'),
    text('Red', '红色'),
    text('Yellow', '黄色'),
    text('Green', '绿色'),
    text('Blue', '蓝色'),
  ],
  [
    text('Bee decoration', '蜜蜂装饰'),
    text('Golden yellow', '金黄'),
    text('Pale yellow green', '淡黄绿'),
    text('Orange', '橙色'),
  ],
  [
    text('Backpack styling', '背包造型'),
    text('Brown', '棕色'),
    text('Khaki', '卡其色'),
    text('Leaf green', '草绿'),
    text('Mint green', '薄荷绿'),
    text('Red', '红色'),
    text('Blue', '蓝色'),
    text('Pink', '粉色'),
    text('Grey violet', '灰紫色'),
    text('Ochre with a purple flap', '土黄包身、紫色翻盖'),
    text('Bright yellow with a blue flap', '亮黄包身、蓝色翻盖'),
  ],
  [
    text('Baseball cap', '棒球帽'),
    text('Red', '红色'),
    text('Sky blue', '天蓝'),
    text('Leaf green', '草绿'),
    text('Silver grey', '银灰'),
    text('Pink', '粉色'),
    text('Khaki', '卡其色'),
  ],
  [text('Dinosaur cap', '恐龙帽'), text('Green', '绿色'), text('Light blue', '浅蓝'), text('Orange', '橙色')],
  [
    text('Police cap', '警帽'),
    text('Slate blue', '灰蓝'),
    text('Blue', '蓝色'),
    text('Purple', '紫色'),
    text('Slate blue with sunglasses', '灰蓝配墨镜'),
    text('Blue with sunglasses', '蓝色配墨镜'),
    text('Purple with sunglasses', '紫色配墨镜'),
  ],
  [
    text('Balaclava', '头套'),
    text('Dark slate blue', '深灰蓝'),
    text('Grey violet', '灰紫色'),
    text('Taupe', '灰褐色'),
  ],
  [
    text('Detective hat', '侦探帽'),
    text('Orange brown', '橙棕'),
    text('Reddish brown', '红棕'),
    text('Beige brown', '米棕'),
  ],
  [
    text('Zombie brain decoration', '僵尸脑袋装饰'),
    text('Neon green', '荧光绿'),
    text('Orange red', '橙红'),
    text('Magenta', '紫红'),
  ],
  [
    text('Bolt decoration', '螺栓装饰'),
    text('Silver bolt with green drips', '银灰螺栓、绿色滴液'),
    text('Silver bolt with orange-red drips', '银灰螺栓、橙红滴液'),
    text('Silver bolt with purple drips', '银灰螺栓、紫色滴液'),
  ],
  [
    text('Beanie', '针织帽'),
    text('Slate blue', '灰蓝'),
    text('Taupe', '灰褐色'),
    text('Dusty pink', '灰粉'),
    text('Teal blue', '青蓝'),
    text('Brick red', '砖红'),
  ],
  [
    text('Mustache', '小胡子'),
    text('Brown', '棕色'),
    text('Auburn', '红棕'),
    text('Golden brown', '金棕'),
    text('Beige grey', '米灰'),
    text('Blue grey', '蓝灰'),
  ],
  [
    text('Beard', '络腮胡'),
    text('Brown', '棕色'),
    text('Auburn', '红棕'),
    text('Golden brown', '金棕'),
    text('Beige grey', '米灰'),
    text('Blue grey', '蓝灰'),
  ],
  [
    text('Glove styling', '手套造型'),
    text('Ivory', '米白'),
    text('Mint green', '薄荷绿'),
    text('Lavender', '淡紫'),
    text('Brown', '棕色'),
  ],
  [
    text('Glasses', '眼镜'),
    text('Grey frames', '灰框'),
    text('Rose-red frames', '玫红框'),
    text('Magenta frames', '紫红框'),
    text('Sky-blue frames', '天蓝框'),
    text('Green frames', '绿框'),
    text('Rimless', '无框'),
  ],
  [
    text('Monocle', '单片眼镜'),
    text('Golden-brown rim and chain', '金棕框链'),
    text('Copper-orange rim and chain', '铜橙框链'),
    text('Silvery-blue rim and chain', '银蓝框链'),
  ],
  [
    text('Face mask', '口罩'),
    text('White', '白色'),
    text('Periwinkle', '蓝紫色'),
    text('Light blue', '浅蓝'),
    text('Grey', '灰色'),
    text('Green', '绿色'),
  ],
  [text('Chef hat', '厨师帽'), text('White', '白色'), text('Beige', '米色'), text('Grey', '灰色')],
  [
    text('Party hat', '派对帽'),
    text('Red with yellow dots', '红底黄点'),
    text('Magenta with yellow dots', '紫红底黄点'),
    text('Blue with yellow dots', '蓝底黄点'),
    text('Pale blue with orange-red dots', '浅蓝底橙红点'),
  ],
]

/**
 * Names both option 0 and its only variant.
 */
const NONE = text('No accessory', '无饰品')

/**
 * Built once, when the module loads. Hairstyles bring their own ids, while accessories are
 * numbered by position after the extra option 0: "Backpack styling" is option 3 and its "Khaki" is
 * variant 2.
 */
const options: Record<StylingPart, StylingOption[]> = {
  hair: hairstyleDescriptions.map(({ id, name, description, colors }) => ({ id, name, description, variants: colors })),
  skin: single(SKINS),
  eyes: single(EYES),
  accessory: [
    { id: 0, name: NONE, variants: [{ id: 0, name: NONE }] },
    ...ACCESSORIES.map(([name, ...colours], i) => ({ id: i + 1, name, variants: numbered(colours) })),
  ],
}

/**
 * Returns the shared list, not a copy. Changing it would also change which selections
 * `stylingSelectionAppearance` accepts.
 */
export const stylingCatalogOptions = (part: StylingPart): StylingOption[] => options[part]

/** The look that all previews share, except for the option that they show. */
export const stylingPreviewBase: Readonly<Appearance> = Object.freeze({
  skin: 6,
  eyes: 1,
  hair_style: 6,
  hair_variant: 4,
  outfit_style: 1,
  outfit_variant: 1,
  accessory_style: null,
  accessory_variant: null,
  wardrobe: 'city',
})

/**
 * Puts one chosen option on the shared base look and leaves its other fields alone. The result is
 * a new object each time, so callers can change it although the base is frozen. For example,
 * accessory/3/2 gives `accessory_style` 3 and `accessory_variant` 2 with the base's skin, eyes and
 * hair.
 */
export function stylingSelectionAppearance(part: StylingPart, optionId: number, variantId: number): Appearance {
  const option = options[part].find(({ id }) => id === optionId)
  // An unknown option makes the left side undefined, so this one test rejects both an unknown
  // option and a variant that the option lacks.
  if (!option?.variants.some(({ id }) => id === variantId))
    throw new Error(`Unknown styling catalog selection: ${part}/${optionId}/${variantId}`)
  if (part === 'hair') return { ...stylingPreviewBase, hair_style: optionId, hair_variant: variantId }
  // Only `skin` and `eyes` get here, and the part's name serves as the field name. The variant is
  // dropped because it equals the option id.
  if (part !== 'accessory') return { ...stylingPreviewBase, [part]: optionId }
  // Option 0 exists only in this catalogue. In an `Appearance`, no accessory is `null`, which the
  // base already has.
  if (optionId === 0) return { ...stylingPreviewBase }
  return { ...stylingPreviewBase, accessory_style: optionId, accessory_variant: variantId }
}

/**
 * Ids from the order of `ACCESSORIES`: ladybug, bee and backpack. They must change with that
 * order.
 */
const WORN_ON_THE_BACK = [1, 2, 3]

/**
 * Picks the view in which the option can be seen. Hair, skin and eyes always use the portrait, and
 * so does "No accessory".
 */
export function stylingPreviewView(part: StylingPart, optionId: number): StylingView {
  if (part !== 'accessory' || optionId === 0) return 'portrait'
  // Comes before the portrait lookup, so these three are shown from behind whatever the portrait
  // catalogue contains.
  if (WORN_ON_THE_BACK.includes(optionId)) return 'up'
  // Accessories without a portrait picture, such as the gloves (14), are shown on the figure
  // facing `down`.
  return portraitCatalog.accessories.some(({ style }) => style === optionId) ? 'portrait' : 'down'
}
