import { say, type Pair } from '../../ground/words'

interface Stock {
  name: Pair
  sector: Pair
  category: keyof typeof SWINGS
  price: number // the middle of the range in which it moves
}

/** How far a share's price can move away from `price`, as a fraction of it. */
export const SWINGS = { blue_chip: 0.06, cyclical: 0.15, growth: 0.2, speculative: 0.35 }

export const STOCKS: Record<string, Stock> = {
  WQB: { name: say('Willow Quay Bank', '柳岸银行'), sector: say('Finance', '金融'), category: 'blue_chip', price: 24 },
  TRAM: { name: say('City Transit', '城市公交'), sector: say('Transport', '交通'), category: 'blue_chip', price: 12 },
  SNOW: { name: say('Snowdrop Dairy', '雪铃乳业'), sector: say('Food', '食品'), category: 'cyclical', price: 9 },
  BRCK: { name: say('Brick & Beam', '砖梁建设'), sector: say('Building', '建筑'), category: 'cyclical', price: 17 },
  PIXL: { name: say('Pixel Works', '像素工场'), sector: say('Software', '软件'), category: 'growth', price: 38 },
  LAMP: { name: say('Lantern Power', '灯笼能源'), sector: say('Energy', '能源'), category: 'growth', price: 21 },
  KELP: { name: say('Deep Kelp', '深海海带'), sector: say('Farming', '农业'), category: 'speculative', price: 4 },
  MOON: { name: say('Moon Tours', '月球旅行社'), sector: say('Travel', '旅游'), category: 'speculative', price: 7 },
}
