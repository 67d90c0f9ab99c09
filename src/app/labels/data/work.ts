/*
 * Holds the words for jobs, businesses, trade and farming as pairs of Chinese and English. The
 * tables contain text only: prices, job rules and the progress of an order aren't decided here.
 * `enum-labels.ts` merges them with the other label tables under their export names, so a name
 * must not occur in two of those modules. A new backend value needs an entry here, or players see
 * the raw value and a display gap is reported.
 */
import type { Labels } from './labels'

export const EmploymentTier = {
  primary: ['主业', 'main job'],
  side: ['副业', 'side job'],
} satisfies Labels

/**
 * The labels don't translate the keys word for word: `junior` reads "regular", one step above
 * `entry`.
 */
export const JobLevel = {
  entry: ['初级', 'entry-level'],
  junior: ['普通', 'regular'],
  senior: ['资深', 'senior'],
  lead: ['主管', 'lead'],
} satisfies Labels

export const WorkDayPattern = {
  every_day: ['每天', 'every day'],
  weekdays: ['工作日', 'weekdays'],
  weekends: ['周末', 'weekends'],
} satisfies Labels

/**
 * Keys are complete ids, matched as a whole, prefix included. `job:service.chef_morning` and
 * `job:player.chef` are therefore separate entries, and the second one's label says that the
 * restaurant belongs to a resident. The quotes are needed because of the colon and the dot.
 */
export const JobPostingID = {
  'job:service.cashier': ['超市收银员', 'Cashier'],
  'job:service.pharmacist': ['药剂师', 'Pharmacist'],
  'job:service.waiter': ['服务员', 'Waiter'],
  'job:service.chef_morning': ['早班厨师', 'Morning chef'],
  'job:service.chef_evening': ['晚班厨师', 'Evening chef'],
  'job:service.chef_night': ['夜班厨师', 'Night chef'],
  'job:service.restaurant_buyer': ['餐厅采购员', 'Restaurant buyer'],
  'job:service.restaurant_courier': ['外卖骑手', 'Delivery courier'],
  'job:service.police': ['警察', 'Police officer'],
  'job:office.programmer': ['程序员', 'Programmer'],
  'job:office.trader': ['交易员', 'Trader'],
  'job:medical.doctor': ['医生', 'Doctor'],
  'job:fitness.coach': ['健身教练', 'Fitness coach'],
  'job:agriculture.farmer': ['农民', 'Farmer'],
  'job:creative.singer': ['歌手', 'Singer'],
  'job:media.reporter': ['记者', 'Reporter'],
  'job:civil.renovator': ['装修工', 'Renovator'],
  'job:player.chef': ['角色餐厅厨师', "Chef at a resident's restaurant"],
  'job:player.bartender': ['角色酒吧调酒师', "Bartender at a resident's bar"],
  'job:player.furniture_maker': ['角色工坊木匠', "Furniture maker at a resident's workshop"],
  'job:player.barber': ['角色沙龙造型师', "Stylist at a resident's salon"],
  'job:player.buyer': ['角色餐厅采购员', "Buyer for a resident's restaurant"],
} satisfies Labels

/**
 * `furniture_workshop` and `workshop` are two separate values, so neither label can stand in for
 * the other.
 */
export const BusinessKind = {
  restaurant: ['餐厅', 'restaurant'],
  gym: ['健身房', 'gym'],
  tailor_studio: ['服装工作室', 'tailoring studio'],
  barbershop: ['造型沙龙', 'styling salon'],
  furniture_workshop: ['家具工坊', 'furniture workshop'],
  workshop: ['作坊', 'workshop'],
  grocery: ['超市', 'grocery store'],
  bar: ['酒吧', 'bar'],
} satisfies Labels

export const PriceStance = {
  cheaper: ['便宜一点', 'a bit cheaper'],
  at_market: ['随行就市', 'at market price'],
  pricier: ['贵一点', 'a bit pricier'],
} satisfies Labels

/**
 * The share is part of the text: `seven_tenths` gives "70% of market". A changed rate needs a new
 * label, because nothing is calculated from these words.
 */
export const BuybackStance = {
  seven_tenths: ['市价七成', '70% of market'],
  eight_tenths: ['市价八成', '80% of market'],
  nine_tenths: ['市价九成', '90% of market'],
} satisfies Labels

export const GroceryTradeDirection = {
  sold: ['卖出', 'sold'],
  bought: ['收购', 'bought'],
} satisfies Labels

/**
 * Listed from waiting to delivered, an order that `enumKeys` passes on to its callers.
 */
export const FurnitureOrderStatus = {
  queued: ['等待制作', 'Awaiting production'],
  making: ['制作中', 'In production'],
  ready: ['待取货', 'Ready for pickup'],
  delivering: ['配送中', 'In transit'],
  delivered: ['已送达', 'Delivered'],
} satisfies Labels

/**
 * The Chinese labels name the machine, but the English ones are only the grade, so an English
 * sentence has to supply the noun itself.
 */
export const SewingMachineLevel = {
  basic: ['基础缝纫机', 'basic'],
  intermediate: ['中级缝纫机', 'intermediate'],
  advanced: ['高级缝纫机', 'advanced'],
  top: ['顶级缝纫机', 'top of the line'],
} satisfies Labels

export const FarmCrop = {
  vegetable: ['青菜', 'greens'],
  potato: ['土豆', 'potatoes'],
  tomato: ['番茄', 'tomatoes'],
  chili: ['辣椒', 'chilies'],
  garlic: ['大蒜', 'garlic'],
  onion: ['洋葱', 'onions'],
  green_onion: ['小葱', 'green onions'],
  cotton: ['棉花', 'cotton'],
  indigo: ['蓝草', 'indigo'],
  rice: ['水稻', 'rice'],
  wheat: ['小麦', 'wheat'],
  soybean: ['大豆', 'soybeans'],
  sugarcane: ['甘蔗', 'sugarcane'],
} satisfies Labels

export const FarmOperation = {
  till: ['翻地', 'tilling'],
  sow: ['播种', 'sowing'],
  water: ['浇水', 'watering'],
  fertilize: ['施肥', 'fertilizing'],
  weed: ['除草', 'weeding'],
  pest_control: ['除虫', 'pest control'],
  clear_dead_crop: ['铲除死苗', 'clearing dead crops'],
  harvest: ['收割', 'harvesting'],
} satisfies Labels

export const Livestock = {
  chicken: ['鸡', 'chickens'],
  pig: ['猪', 'pigs'],
  cow: ['牛', 'cattle'],
} satisfies Labels
