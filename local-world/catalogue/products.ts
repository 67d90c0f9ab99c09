/** What the shop sells for real money, and the gifts that players can buy with the city's money. */
import type { HostedChannel, MonthCardTerms, ProductId } from '@/app/api/shop'
import { say, type Pair } from '../ground/words'

interface Product {
  name: Pair
  energy: number
  prices: Record<HostedChannel, number> // in hundredths of the currency
  limit: number // units per account in 30 days; for month cards, multiplied by the number of the player's residents
  perOrder: number
}

/** The fee on money that a player and a resident send each other. */
export const FEE_PERCENT = 5

export const CURRENCIES: Record<HostedChannel, string> = { stripe_managed: 'usd', stripe_alipay: 'cny' }

export const PRODUCTS: Record<ProductId, Product> = {
  month_card: {
    name: say('Month card', '月卡'),
    energy: 0,
    prices: { stripe_managed: 499, stripe_alipay: 3000 },
    limit: 1,
    perOrder: 5,
  },
  energy_small: {
    name: say('Energy pack', '能量包'),
    energy: 120,
    prices: { stripe_managed: 99, stripe_alipay: 600 },
    limit: 20,
    perOrder: 5,
  },
  energy_large: {
    name: say('Large energy pack', '大能量包'),
    energy: 600,
    prices: { stripe_managed: 399, stripe_alipay: 2500 },
    limit: 10,
    perOrder: 5,
  },
}

export const MONTH_CARD: Omit<MonthCardTerms, 'expires_at'> = {
  duration_days: 30,
  offline_hours: 24,
  daily_energy: 60,
  interaction_limit: 40,
  retirement_grace_days: 7,
}

export const GIFTS = {
  snacks: ['tpl:food.ice_cream', 'tpl:food.coffee', 'tpl:food.lemonade', 'tpl:food.chips', 'tpl:food.biscuits'],
  medicine: ['tpl:medicine.cold_remedy', 'tpl:medicine.stomach_drops'],
}
