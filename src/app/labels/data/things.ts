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

export const BagVerb = {
  eat: ['吃', 'eat'],
  drink: ['喝', 'drink'],
  use: ['使用', 'use'],
  discard: ['丢弃', 'throw away'],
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

export const EffectKind = {
  production_speed: ['制作速度', 'Crafting speed'],
  stamina_recovery: ['体力恢复', 'Energy recovery'],
  stamina_cost: ['体力消耗', 'Energy use'],
  satiety_cost: ['饱食消耗', 'Hunger'],
  experience: ['经验', 'Experience'],
  mood_gain: ['心情提升', 'Mood gain'],
  mood_loss: ['心情下降', 'Mood loss'],
  attack: ['攻击', 'Attack'],
  defense: ['防御', 'Defense'],
  combat_speed: ['出手速度', 'Combat speed'],
  hp: ['生命', 'Health'],
  disease_penalty: ['疾病影响', 'Effect of illness'],
  sickness_chance: ['生病几率', 'Chance of illness'],
  healing_speed: ['痊愈速度', 'Healing speed'],
  fishing_luck: ['钓鱼运气', 'Fishing luck'],
  dish_research_luck: ['研发运气', 'Dish research luck'],
  tailoring_luck: ['裁缝运气', 'Tailoring luck'],
  animal_trust: ['动物信任', 'Animal trust'],
} satisfies Labels

export const EffectScope = {
  all: ['全部', 'all'],
  activity: ['活动', 'activities'],
  sleep: ['睡眠', 'sleep'],
  rest: ['休息', 'rest'],
  cooking: ['烹饪', 'cooking'],
  bartending: ['调酒', 'bartending'],
  tailoring: ['裁缝', 'tailoring'],
  fishing: ['钓鱼', 'fishing'],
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

export const CookingTechnique = {
  stir_fry: ['炒', 'stir-frying'],
  steam: ['蒸', 'steaming'],
  stew: ['炖', 'stewing'],
  deep_fry: ['炸', 'deep-frying'],
  roast: ['烤', 'roasting'],
  cold_mix: ['凉拌', 'cold dressing'],
} satisfies Labels

export const HeatLevel = {
  low: ['小火', 'low heat'],
  medium: ['中火', 'medium heat'],
  high: ['大火', 'high heat'],
} satisfies Labels

export const IngredientCategory = {
  meat: ['肉蛋', 'meat and eggs'],
  seafood: ['水产', 'seafood'],
  produce: ['蔬菜', 'vegetables'],
  seasoning: ['调味', 'seasoning'],
} satisfies Labels

export const DrinkTechnique = {
  shake: ['摇和', 'shaken'],
  stir: ['搅拌', 'stirred'],
  build: ['兑和', 'built in the glass'],
  blend: ['搅打', 'blended'],
} satisfies Labels

export const IceLevel = {
  none: ['不加冰', 'no ice'],
  some: ['少冰', 'light ice'],
  full: ['加冰', 'plenty of ice'],
} satisfies Labels

export const MixerTier = {
  basic: ['普通辅料', 'basic'],
  quality: ['优质辅料', 'quality'],
  premium: ['高级辅料', 'premium'],
} satisfies Labels

export const BarMixer = {
  soda_water: ['苏打水', 'soda water'],
  tonic_water: ['汤力水', 'tonic water'],
  cola: ['可乐', 'cola'],
  ginger_ale: ['姜汁汽水', 'ginger ale'],
  lemon_juice: ['柠檬汁', 'lemon juice'],
  lime_juice: ['青柠汁', 'lime juice'],
  orange_juice: ['橙汁', 'orange juice'],
  cranberry_juice: ['蔓越莓汁', 'cranberry juice'],
  pineapple_juice: ['菠萝汁', 'pineapple juice'],
  sugar_syrup: ['糖浆', 'sugar syrup'],
  grenadine: ['石榴糖浆', 'grenadine'],
  mint: ['薄荷叶', 'mint'],
  cream: ['奶油', 'cream'],
} satisfies Labels

export const MarketCategory = {
  ingredient: ['食材', 'ingredients'],
  crop: ['农产品', 'crops'],
  dish: ['菜品', 'dishes'],
  clothing: ['衣物', 'clothing'],
  other: ['其他', 'other goods'],
} satisfies Labels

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

export const PetOperation = {
  feed: ['喂食', 'feeding'],
  stroke: ['抚摸', 'petting'],
  play: ['玩耍', 'playing'],
  call: ['呼唤', 'calling'],
  release: ['放归', 'letting go'],
} satisfies Labels
