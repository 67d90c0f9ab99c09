/*
 * Supplies the Chinese and English words for values about the world and what happens in it:
 * seasons, weather, places, meetings between residents, event groups and activities. Each table is
 * plain data that maps a key to a pair, Chinese first and English second. The tables do not refer
 * to each other, and the same key can carry a different label in another one, so a value has to be
 * looked up in the table of its own enumeration.
 */
import type { Labels } from './labels'

/**
 * "satisfies" checks that each entry is a pair but keeps the exact keys in the type. Annotating
 * the constant as Labels would widen them to string.
 */
export const Season = {
  spring: ['春天', 'spring'],
  summer: ['夏天', 'summer'],
  autumn: ['秋天', 'autumn'],
  winter: ['冬天', 'winter'],
} satisfies Labels

export const Weather = {
  sunny: ['晴天', 'sunny'],
  cloudy: ['多云', 'cloudy'],
  rainy: ['雨天', 'rainy'],
  stormy: ['暴风雨', 'stormy'],
  snowy: ['雪天', 'snowy'],
} satisfies Labels

/**
 * places.ts exports a table with the same name and entries, so a changed label has to be changed
 * in both to keep them equal.
 */
export const PlaceType = {
  district: ['城区', 'district'],
  compound: ['小区', 'housing estate'],
  building: ['楼栋', 'building'],
  street: ['街道', 'street'],
  courtyard: ['小区院子', 'courtyard'],
  venue: ['公共场所', 'public place'],
  unit: ['住宅单元', 'home'],
  bedroom: ['卧室', 'bedroom'],
} satisfies Labels

/**
 * Runs from untouched to done, and also has an equal copy in places.ts.
 */
export const FitoutStage = {
  bare: ['毛坯', 'bare'],
  renovating: ['装修中', 'being renovated'],
  finished: ['已装修', 'finished'],
} satisfies Labels

/**
 * A label can be looser than its key: borrow reads as "loan" and crime_encounter as just "crime".
 * feast and feast_dining are separate kinds, the second for the moment of sitting down to eat.
 */
export const RoleInteractionKind = {
  directed_speech: ['当面点名说话', 'speaking to someone'],
  sms: ['角色短信', 'text messages'],
  conversation: ['对话', 'conversation'],
  give: ['赠送', 'gift'],
  trade: ['交易', 'trade'],
  feast: ['聚餐', 'shared meal'],
  feast_dining: ['聚餐开席', 'sitting down to a shared meal'],
  phone_call: ['打电话', 'phone call'],
  borrow: ['借钱', 'loan'],
  invite_out: ['约人出去', 'outing'],
  sparring: ['切磋', 'sparring'],
  add_friend: ['加好友', 'adding a contact'],
  confess: ['告白', 'confession'],
  crime_encounter: ['突发犯罪', 'crime'],
  police_arrest: ['警察抓捕', 'arrest'],
  brawl: ['酒后动手', 'drunken brawl'],
  consultation: ['门诊问诊', 'clinic visit'],
  gym_pitch: ['健身房推销', 'gym sales talk'],
  gym_lesson: ['私教课', 'gym lesson'],
  haircut: ['造型', 'haircut'],
  interview: ['采访', 'interview'],
} satisfies Labels

/**
 * The player group speaks to the reader as "you", unlike the neutral names around it.
 */
export const RoleEventGroup = {
  relationship: ['人际', 'Relationships'],
  work: ['工作', 'Work'],
  money: ['钱', 'Money'],
  body: ['身体', 'Body'],
  skill: ['技能', 'Skills'],
  routine: ['日常', 'Daily life'],
  housing: ['住处', 'Home'],
  justice: ['法纪', 'Law'],
  medical: ['医疗', 'Medical'],
  player: ['你和他', 'You and them'],
  phone: ['手机', 'Phone'],
  safety: ['安全', 'Safety'],
  achievement: ['成就', 'Achievements'],
  hardship: ['难处', 'Hardship'],
  mood: ['心情', 'Mood'],
} satisfies Labels

/**
 * Doing something and running a business for it are separate kinds: haircut and barbershop_owner,
 * drinking and bar_owner. haircut reads "Styling" here but "haircut" in RoleInteractionKind.
 */
export const GameplayFootprintKind = {
  singer: ['歌曲创作与演唱', 'Songwriting and singing'],
  taming: ['驯猫与养猫', 'Befriending and caring for cats'],
  haircut: ['造型', 'Styling'],
  barbershop_owner: ['开造型沙龙', 'Running a styling salon'],
  employment: ['受雇上班', 'Holding a job'],
  restaurant_owner: ['开餐厅', 'Running a restaurant'],
  gym_owner: ['开健身房', 'Running a gym'],
  gym_training: ['健身房练习与办卡', 'Gym passes and training'],
  farming: ['种田', 'Farming'],
  fishing: ['钓鱼', 'Fishing'],
  stocks: ['炒股', 'Stock trading'],
  gacha: ['抽卡集卡', 'Card gacha'],
  marketplace: ['集市摆摊', 'Street stalls'],
  dish_research: ['研发新菜', 'Dish research'],
  furniture: ['家具制作与安家', 'Furniture and home comfort'],
  furniture_workshop_owner: ['开家具工坊', 'Running a furniture workshop'],
  appliance: ['安装家电', 'Home appliances'],
  martial_tournament: ['武道大会', 'Martial tournament'],
  delivery: ['点外卖', 'Food delivery'],
  sparring: ['切磋', 'Sparring'],
  bank_loan: ['网贷', 'Online loans'],
  tailoring: ['做衣服', 'Tailoring'],
  tailor_studio_owner: ['开服装工作室', 'Running a tailoring studio'],
  milling: ['作坊加工', 'Workshop processing'],
  workshop_owner: ['开作坊', 'Running a workshop'],
  grocery_owner: ['开超市', 'Running a grocery store'],
  drinking: ['去酒吧喝酒', 'Drinking at a bar'],
  bar_owner: ['开酒吧', 'Running a bar'],
  livestock: ['养牲畜', 'Raising livestock'],
  scratch: ['刮刮乐', 'Scratch tickets'],
} satisfies Labels
