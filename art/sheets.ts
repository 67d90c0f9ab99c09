/**
 * The files below /assets that show animals, things or the interface, with their sizes. Tests compare the drawn files
 * with these lists, and /dev/pictures/ shows them. Residents and farm hands have catalogues of their own.
 */
import { BADGE_KEYS, badgeSize } from '@/game/core/playback/activity-badges'
import { crops, ranchAnimalSprites, ranchSheetColumns } from '@/game/scene/farm/crops-and-livestock'
import { furnitureImagePath, furnitureTemplates } from '@/game/scene/furniture/catalogue'
import { catFile, catPortraitFile, catVariants, dogFile } from '@/game/sprites/pets/pet-catalogue'
import { cardSets } from '../local-world/catalogue/things/cards'

type Size = readonly [width: number, height: number]
export type Sheets = Record<string, Size>

const all = (folder: string, names: readonly string[], size: Size): Sheets =>
  Object.fromEntries(names.map((name) => [`${folder}/${name}.png`, size]))

export const SCENE: Sheets = {
  'ui/bubbles_32x32.png': [320, 320],
  'ui/bubble_panel.png': [52, 54],
  'ui/bubble_panel_sms.png': [48, 50],
  'ui/bubble_panel_thought.png': [44, 46],
  'ui/bubble_tail.png': [12, 11],
  'ui/bubble_tail_sms.png': [12, 11],
  'ui/bubble_thought_dots.png': [12, 8],
  'ui/badges.png': [BADGE_KEYS.length * badgeSize, badgeSize],
  'ui/badge_bar.png': [17 * 16, 2],
  'characters/push_cart_items.png': [12 * 64, 64],
  'sprites/pickup_items.png': [320, 448],
  'sprites/street_stall.png': [96, 80],
  'sprites/gym_weight_plate_32x32.png': [32, 32],
  'sprites/basketball.png': [14, 14],
}

export const PETS: Sheets = {
  ...Object.fromEntries(catVariants.map((cat) => [`characters/pets/${catFile(cat)}`, [24 * 64, 5 * 64]])),
  ...Object.fromEntries(catVariants.map((cat) => [`characters/pets/${catPortraitFile(cat)}`, [32, 32]])),
  [`characters/pets/${dogFile}`]: [24 * 64, 7 * 64],
}

export const LIVESTOCK: Sheets = Object.fromEntries(
  Object.entries(ranchAnimalSprites).map(([name, { size, walkRow }]) => [
    `farm/ranch/${name}.png`,
    [ranchSheetColumns * size, (walkRow + 1) * size],
  ]),
)

export const FURNITURE: Sheets = {
  ...Object.fromEntries(
    Object.values(furnitureTemplates).flatMap(({ parts }) =>
      parts.map(({ file, width, height }): [string, Sheets[string]] => [furnitureImagePath(file), [width, height]]),
    ),
  ),
  // These files are larger than the furniture in them: the client cuts it out.
  ...all('furniture', ['wall_picture'], [64, 32]),
  ...all('furniture', ['table_lamp'], [32, 34]),
  ...all('furniture', ['jointed_lamp'], [32, 68]),
  ...all('furniture', ['aquarium'], [64, 64]),
}

export const CROPS = all('farm_crops', crops, [7 * 16, 32])
export const FIELDS: Sheets = {
  ...all('maps/farm', ['field_tilled', 'field_wet'], [320, 160]),
  'farm/ranch/grain.png': [26, 20],
}

/** What stands on the map of the city, with the largest size that fits there. */
export const PROPS: Sheets = {
  ...all('maps/world_map', ['mall'], [325, 180]),
  ...all('maps/world_map', ['shopCream', 'shopGold', 'shopGreen'], [90, 120]),
  ...all('maps/world_map', ['coffee'], [113, 165]),
  ...all('maps/world_map', ['officeWide'], [310, 300]),
  ...all('maps/world_map', ['officeTower'], [222, 305]),
  ...all('maps/world_map', ['police'], [180, 230]),
  ...all('maps/world_map', ['clock', 'gym'], [128, 230]),
  ...all('maps/world_map', ['fountain'], [108, 108]),
  ...all('maps/world_map', ['villaBlue'], [200, 180]),
  ...all('maps/world_map', ['villaBrown'], [170, 190]),
  ...all('maps/world_map', ['villa'], [199, 180]),
  ...all('maps/world_map', ['cabin'], [119, 119]),
  ...all('maps/world_map', ['farmhouse'], [173, 173]),
  ...all('maps/world_map', ['shed'], [104, 104]),
  ...all('maps/world_map', ['treehouse'], [136, 170]),
  ...all('maps/world_map', ['tent', 'carBlue', 'carRed'], [80, 80]),
  ...all('maps/world_map', ['tree', 'treeAutumn', 'treeRound', 'pine', 'fruit', 'fruitSmall', 'lamp'], [60, 80]),
  ...all('maps/world_map', ['bench', 'rock', 'lily', 'scarecrow', 'well'], [50, 64]),
  ...all('maps/world_map', ['crop', 'carrot'], [14, 16]),
  ...all('maps/world_map', ['paving'], [32, 32]),
}

export const ENTRANCE: Sheets = {
  'ui/login_hero.png': [450, 524],
  'ui/street_banner.png': [1920, 480],
  'characters/char_01.png': [192, 192],
  'ui/postcards.png': [720, 720],
  'ui/share.png': [1200, 630],
  'ui/app_icon.png': [180, 180],
}

/** The backend says which cards there are; these are the local city's. */
const cardNames = cardSets('en').flatMap(({ cards }) =>
  cards.map(({ template_id }) => template_id.split('.').slice(1).join('/')),
)
export const CARDS = all('cards', ['card-back', ...cardNames], [96, 128])
