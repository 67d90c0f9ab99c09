/*
 * Describes residents in Chinese and English: character, ties, health, drinking, taste, skills,
 * titles and memories. Each table is plain data with the Chinese text first in the pair. Several
 * tables are scales whose entries run in order from one end to the other, though not all in the
 * same direction, so check a table before reading meaning into a position.
 */
import type { Labels } from './labels'

export const Gender = {
  male: ['男', 'male'],
  female: ['女', 'female'],
} satisfies Labels

/**
 * sunny is also a key of Weather, where it means the sky, so the key alone does not tell which
 * label is right.
 */
export const TemperamentTag = {
  sunny: ['开朗', 'Sunny'],
  calm: ['沉静', 'Calm'],
  restless: ['闲不住', 'Restless'],
  tender: ['细腻', 'Tender'],
  fiery: ['火爆', 'Fiery'],
  stubborn: ['倔强', 'Stubborn'],
  anxious: ['爱操心', 'Anxious'],
} satisfies Labels

/**
 * open here is a trait; in ReportStatus the same key marks a report still waiting.
 */
export const SocialTag = {
  open: ['自来熟', 'Open'],
  quiet: ['话少', 'Quiet'],
  caring: ['爱照顾人', 'Caring'],
  teasing: ['爱逗人', 'Teasing'],
  aloof: ['疏离', 'Aloof'],
} satisfies Labels

export const SpendingTag = {
  frugal: ['节俭', 'Frugal'],
  balanced: ['量入为出', 'Balanced'],
  indulgent: ['爱享受', 'Indulgent'],
  impulsive: ['冲动消费', 'Impulsive'],
} satisfies Labels

/**
 * cooking, fishing and fitness are also keys of SkillType. A hobby says what someone likes, a
 * skill what they can do.
 */
export const HobbyTag = {
  cooking: ['做饭', 'Cooking'],
  reading: ['看书', 'Reading'],
  music: ['音乐', 'Music'],
  plants: ['种花', 'Plants'],
  walking: ['散步', 'Long walks'],
  cats: ['猫', 'Cats'],
  fishing: ['钓鱼', 'Fishing'],
  fitness: ['健身', 'Fitness'],
  card_collecting: ['集卡', 'Card collecting'],
} satisfies Labels

/**
 * The keys name the tie but the labels name the person: marriage reads "spouse" and romance
 * "partner".
 */
export const BondType = {
  close_friend: ['密友', 'close friend'],
  romance: ['恋人', 'partner'],
  marriage: ['夫妻', 'spouse'],
} satisfies Labels

/**
 * Runs from the most distant to the closest.
 */
export const FamiliarityTier = {
  stranger: ['陌生人', 'stranger'],
  acquainted: ['熟人', 'acquaintance'],
  friend: ['朋友', 'friend'],
} satisfies Labels

/**
 * Runs from best to worst.
 */
export const MoodLevel = {
  good: ['心情好', 'good spirits'],
  normal: ['一般', 'okay'],
  low: ['心情不好', 'low spirits'],
} satisfies Labels

/**
 * The keys are medical but the labels are everyday words. The Chinese for respiratory covers
 * throat and chest, the English only the throat.
 */
export const BodyPart = {
  respiratory: ['嗓子和胸口', 'throat'],
  digestive: ['肚子', 'stomach'],
  neurological: ['头和精神', 'head'],
} satisfies Labels

/**
 * Gets worse from top to bottom, as DrunkLevel does.
 */
export const DiscomfortLevel = {
  slight: ['有点不舒服', 'a bit off'],
  noticeable: ['挺难受', 'rough'],
  heavy: ['很难受', 'awful'],
} satisfies Labels

export const InjuryKind = {
  abrasion: ['擦伤', 'scrapes'],
  contusion: ['挫伤', 'bruises'],
} satisfies Labels

export const DrunkLevel = {
  sober: ['清醒', 'sober'],
  tipsy: ['微醺', 'tipsy'],
  drunk: ['醉了', 'drunk'],
  wasted: ['烂醉', 'wasted'],
} satisfies Labels

/**
 * Rises from very_low to very_high: a higher value means that more drink is needed, not that the
 * person is more drunk.
 */
export const DrinkTolerance = {
  very_low: ['一杯就倒', 'one glass is too many'],
  low: ['酒量小', 'lightweight'],
  average: ['酒量一般', 'average'],
  high: ['酒量好', 'holds their drink'],
  very_high: ['千杯不醉', 'never seems drunk'],
} satisfies Labels

export const TastePreference = {
  spicy: ['辣味', 'spicy food'],
  sweet: ['甜味', 'sweet food'],
  sour: ['酸味', 'sour food'],
  savory: ['咸鲜', 'savory food'],
  light: ['清淡', 'light food'],
  rich: ['浓香', 'rich food'],
} satisfies Labels

export const SkillType = {
  singing: ['唱功', 'singing'],
  cooking: ['厨艺', 'cooking'],
  fitness: ['体能', 'fitness'],
  programming: ['编程', 'programming'],
  service: ['服务', 'service'],
  farming: ['农艺', 'farming'],
  taming: ['驯兽', 'taming'],
  fishing: ['钓鱼', 'fishing'],
  medical: ['医术', 'medicine'],
  tailoring: ['裁缝', 'tailoring'],
  bartending: ['调酒', 'bartending'],
} satisfies Labels

/**
 * Rises from beginner to best. proficient is the third step and reads "expert" in English, still
 * below master.
 */
export const ProficiencyLevel = {
  apprentice: ['学徒', 'apprentice'],
  skilled: ['熟手', 'skilled'],
  proficient: ['精通', 'expert'],
  master: ['大师', 'master'],
} satisfies Labels

/**
 * The English labels differ in form: "the gym" needs a preposition before it, while "at home" and
 * "outdoors" do not.
 */
export const ExerciseVenue = {
  gym: ['健身房', 'the gym'],
  home: ['家里', 'at home'],
  outdoor: ['户外', 'outdoors'],
} satisfies Labels

/**
 * The part before the dot tells where the title comes from, so the card collections share 'gacha'
 * and the tournament places share 'martial'.
 */
export const RoleTitleId = {
  'gacha.cats': ['猫咪收藏家', 'Cat Collector'],
  'gacha.dogs': ['狗狗收藏家', 'Dog Collector'],
  'gacha.wardrobe': ['衣橱收藏家', 'Wardrobe Collector'],
  'gacha.birds': ['鸟类收藏家', 'Bird Collector'],
  'gacha.midnight_bites': ['夜宵收藏家', 'Midnight Bites Collector'],
  'gacha.beasts': ['异兽收藏家', 'Beast Collector'],
  'scratch.fortune': ['刮刮乐福星', 'Scratch Card Star'],
  'martial.champion': ['武道大会冠军', 'Martial Champion'],
  'martial.runner_up': ['武道大会亚军', 'Martial Runner-up'],
  'martial.semifinalist': ['武道大会四强', 'Martial Semifinalist'],
} satisfies Labels

/**
 * Falls from most to least pressing.
 */
export const ConcernUrgency = {
  urgent: ['急需', 'urgent'],
  attentive: ['在意', 'on their mind'],
  relaxed: ['不急', 'no rush'],
} satisfies Labels

/**
 * The "you" in the label is the player, so player_bond holds memories about the player and
 * daily_event the rest of the resident's experiences.
 */
export const RoleMemoryKind = {
  daily_event: ['经历', 'experience'],
  player_bond: ['关于你', 'about you'],
} satisfies Labels
