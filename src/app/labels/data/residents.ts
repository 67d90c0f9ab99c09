import type { Labels } from './labels'

export const Gender = {
  male: ['男', 'male'],
  female: ['女', 'female'],
} satisfies Labels

export const TemperamentTag = {
  sunny: ['开朗', 'Sunny'],
  calm: ['沉静', 'Calm'],
  restless: ['闲不住', 'Restless'],
  tender: ['细腻', 'Tender'],
  fiery: ['火爆', 'Fiery'],
  stubborn: ['倔强', 'Stubborn'],
  anxious: ['爱操心', 'Anxious'],
} satisfies Labels

export const SocialTag = {
  open: ['自来熟', 'Open'],
  quiet: ['话少', 'Quiet'],
  caring: ['爱照顾人', 'Caring'],
  teasing: ['爱逗人', 'Teasing'],
  aloof: ['疏离', 'Aloof'],
} satisfies Labels

export const ConductTag = {
  careful: ['仔细', 'Careful'],
  bold: ['大胆', 'Bold'],
  easy: ['随性', 'Easy-going'],
  honest: ['老实', 'Honest'],
  shrewd: ['精明', 'Shrewd'],
} satisfies Labels

export const VoiceTag = {
  plain: ['直白', 'Plain'],
  playful: ['俏皮', 'Playful'],
  dreamy: ['诗意', 'Dreamy'],
  soft: ['轻声细语', 'Soft-spoken'],
  sharp: ['毒舌', 'Sharp-tongued'],
  chatty: ['话痨', 'Chatty'],
  terse: ['惜字如金', 'Terse'],
  formal: ['客气', 'Formal'],
} satisfies Labels

export const SpendingTag = {
  frugal: ['节俭', 'Frugal'],
  balanced: ['量入为出', 'Balanced'],
  indulgent: ['爱享受', 'Indulgent'],
  impulsive: ['冲动消费', 'Impulsive'],
} satisfies Labels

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

export const BondType = {
  close_friend: ['密友', 'close friend'],
  romance: ['恋人', 'partner'],
  marriage: ['夫妻', 'spouse'],
} satisfies Labels

export const FamiliarityTier = {
  stranger: ['陌生人', 'stranger'],
  acquainted: ['熟人', 'acquaintance'],
  friend: ['朋友', 'friend'],
} satisfies Labels

export const MoodLevel = {
  good: ['心情好', 'good spirits'],
  normal: ['一般', 'okay'],
  low: ['心情不好', 'low spirits'],
} satisfies Labels

export const StaminaLevel = {
  energetic: ['精力充沛', 'full of energy'],
  fresh: ['精神不错', 'fresh'],
  tired: ['有点累', 'a bit tired'],
  weary: ['很累', 'worn out'],
  exhausted: ['精疲力尽', 'exhausted'],
} satisfies Labels

export const FullDegreeLevel = {
  full: ['吃饱了', 'full'],
  peckish: ['有点饿', 'a little hungry'],
  hungry: ['很饿', 'starving'],
} satisfies Labels

export const HealthLevel = {
  healthy: ['健康', 'healthy'],
  unwell: ['不太舒服', 'unwell'],
  sick: ['生病', 'sick'],
  critical: ['病重', 'seriously ill'],
} satisfies Labels

export const BodyPart = {
  respiratory: ['嗓子和胸口', 'throat'],
  digestive: ['肚子', 'stomach'],
  neurological: ['头和精神', 'head'],
} satisfies Labels

export const DiscomfortLevel = {
  slight: ['有点不舒服', 'a bit off'],
  noticeable: ['挺难受', 'rough'],
  heavy: ['很难受', 'awful'],
} satisfies Labels

export const SickSeverity = {
  mild: ['轻微', 'mild'],
  moderate: ['中等', 'moderate'],
  severe: ['严重', 'severe'],
} satisfies Labels

export const DiseaseChain = {
  cold: ['感冒', 'a cold'],
  cough: ['咳嗽', 'a cough'],
  fever: ['发烧', 'a fever'],
  stomach_upset: ['肠胃不适', 'an upset stomach'],
  food_poisoning: ['食物中毒', 'food poisoning'],
  malnutrition: ['营养不良', 'poor nutrition'],
  headache: ['头痛', 'headaches'],
  insomnia: ['失眠', 'insomnia'],
  burnout: ['劳累过度', 'burnout'],
} satisfies Labels

export const InjuryKind = {
  abrasion: ['擦伤', 'scrapes'],
  contusion: ['挫伤', 'bruises'],
} satisfies Labels

export const ClinicDiagnosis = {
  examined: ['已确诊', 'diagnosed'],
} satisfies Labels

export const DrunkLevel = {
  sober: ['清醒', 'sober'],
  tipsy: ['微醺', 'tipsy'],
  drunk: ['醉了', 'drunk'],
  wasted: ['烂醉', 'wasted'],
} satisfies Labels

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

export const ProficiencyLevel = {
  apprentice: ['学徒', 'apprentice'],
  skilled: ['熟手', 'skilled'],
  proficient: ['精通', 'expert'],
  master: ['大师', 'master'],
} satisfies Labels

export const ExerciseVenue = {
  gym: ['健身房', 'the gym'],
  home: ['家里', 'at home'],
  outdoor: ['户外', 'outdoors'],
} satisfies Labels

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

export const ConcernUrgency = {
  urgent: ['急需', 'urgent'],
  attentive: ['在意', 'on their mind'],
  relaxed: ['不急', 'no rush'],
} satisfies Labels

export const RoleMemoryKind = {
  daily_event: ['经历', 'experience'],
  player_bond: ['关于你', 'about you'],
} satisfies Labels

export const DreamFocus = {
  memory: ['往事', 'the past'],
  wish: ['心愿', 'a wish'],
  worry: ['牵挂', 'a worry'],
} satisfies Labels
