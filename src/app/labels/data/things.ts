/*
 * Keeps the Chinese and English words for goods, rarities, buffs, market states and styling parts.
 * Each table maps a backend value to a pair, Chinese first and English second, and
 * `enum-labels.ts` picks one element by the player's locale. That module spreads these exports
 * into one object, so an export's name is also the enum name that callers pass to `enumLabel`. The
 * order of the keys shows up in `enumKeys` and `enumLabelTable`. `satisfies Labels` checks the
 * shape but keeps the exact keys, from which `EnumValue` is derived.
 */
import type { Labels } from './labels'

export const ItemType = {
  ingredient: ['食材', 'ingredients'],
  food: ['食物', 'food'],
  alcohol: ['酒类', 'alcohol'],
  medicine: ['药品', 'medicine'],
  clothing: ['衣物', 'clothing'],
  furniture: ['家具', 'furniture'],
  appliance: ['家电', 'appliances'],
  card: ['卡牌', 'cards'],
  collectible: ['收藏品', 'collectibles'],
  daily_supply: ['日用品', 'daily supplies'],
  misc: ['杂物', 'miscellaneous'],
  pet_tag: ['宠物名牌', 'pet tags'],
} satisfies Labels

export const CraftQuality = {
  normal: ['普通', 'standard'],
  fine: ['精制', 'fine'],
  superior: ['上品', 'superior'],
} satisfies Labels

export const CardRarity = {
  common: ['普通', 'Common'],
  rare: ['稀有', 'Rare'],
  epic: ['史诗', 'Epic'],
  legendary: ['传说', 'Legendary'],
} satisfies Labels

/**
 * Not interchangeable with `CardRarity`: `rare` is the second step there but the third here, and
 * `common` has another Chinese word.
 */
export const CatchRarity = {
  common: ['常见', 'Common'],
  uncommon: ['少见', 'Uncommon'],
  rare: ['稀有', 'Rare'],
  legendary: ['传说', 'Legendary'],
} satisfies Labels

export const DishRarity = {
  common: ['普通', 'Common'],
  refined: ['精良', 'Refined'],
  exquisite: ['珍馐', 'Exquisite'],
  legendary: ['传说', 'Legendary'],
} satisfies Labels

/**
 * Differs from `DishRarity` only in the Chinese word for `exquisite`, which suits a drink here.
 */
export const DrinkRarity = {
  common: ['普通', 'Common'],
  refined: ['精良', 'Refined'],
  exquisite: ['佳酿', 'Exquisite'],
  legendary: ['传说', 'Legendary'],
} satisfies Labels

export const SongRarity = {
  common: ['普通', 'Common'],
  refined: ['精良', 'Refined'],
  classic: ['经典', 'Classic'],
  legendary: ['传世', 'Legendary'],
} satisfies Labels

export const SongDraftStage = {
  theme: ['主题', 'Theme'],
  imagery: ['意象', 'Imagery'],
  hook: ['副歌', 'Hook'],
  draft: ['初稿', 'Draft'],
  final: ['定稿', 'Final version'],
} satisfies Labels

export const BuffKind = {
  stamina_recovery: ['体力恢复', 'Energy Recovery'],
  stamina_saver: ['省体力', 'Energy Saver'],
  satiety_saver: ['耐饿', 'Slow Hunger'],
  sickness_resist: ['抗病', 'Sickness Resistance'],
  recovery_boost: ['痊愈加快', 'Faster Healing'],
  exp_boost: ['经验加成', 'Experience Boost'],
  cooking_speed: ['做菜加速', 'Cooking Speed'],
  fishing_luck: ['钓鱼好运', 'Fishing Luck'],
  dish_research_luck: ['研发好运', 'Dish Research Luck'],
  tailoring_luck: ['裁缝好运', 'Tailoring Luck'],
  mood_boost: ['心情加成', 'Mood Boost'],
  animal_affinity: ['动物亲和', 'Animal Affinity'],
} satisfies Labels

export const DrinkEffectKind = {
  warming: ['暖身', 'Warming'],
  refreshing: ['提神', 'Refreshing'],
  relaxing: ['放松', 'Relaxing'],
  cheering: ['开怀', 'Cheering'],
  talkative: ['话多', 'Talkative'],
  bold: ['壮胆', 'Bold'],
  sleepy: ['助眠', 'Sleepy'],
  hangover_free: ['不上头', 'No Hangover'],
} satisfies Labels

export const MarketCategory = {
  ingredient: ['食材', 'ingredients'],
  crop: ['农产品', 'crops'],
  dish: ['菜品', 'dishes'],
  clothing: ['衣物', 'clothing'],
  other: ['其他', 'other goods'],
} satisfies Labels

/**
 * A test compares this order, scarce to glutted. The value `normal` reads "steady" in English.
 */
export const MarketSupplyLevel = {
  scarce: ['紧俏', 'scarce'],
  normal: ['正常', 'steady'],
  glut: ['积压', 'glutted'],
} satisfies Labels

export const StylingPart = {
  hair: ['头发', 'Hair'],
  eyes: ['眼睛', 'Eyes'],
  outfit: ['衣服', 'Outfit'],
  accessory: ['配饰', 'Accessories'],
} satisfies Labels
