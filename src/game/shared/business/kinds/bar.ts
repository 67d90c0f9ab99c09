/*
 * Turns a bar's detail record and its drinks into facts, rows and texts ready for display. The
 * functions keep no state and can be called in any order; amounts, counts and concert times are
 * formatted here, so callers receive finished strings.
 */
import type { BarDetail, SignatureDrink } from '@/app/api/business-records'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { byName, type Fact, fact, type Row } from '../../rows/rows'
import { concertTimeRange } from '../../singer/concert-time'

const glasses = (n: number): string => translate('phone.bar.glasses_n', { n })

export const barTotalsFacts = ({ totals_7d: totals }: BarDetail): Fact[] => [
  fact('phone.bar.drinks_served', glasses(totals.drinks_served)),
  fact('phone.bar.refunds', translate('phone.bar.refunds_n', { n: totals.refund_count })),
  fact('phone.bar.mixer_spend', formatMoney(totals.mixer_spend)),
]

/**
 * Drinks on the menu come first, then higher sales, then the name. Each comparison counts only
 * when the one before it gives 0, and the copy keeps the caller's array unsorted.
 */
export const sortBarDrinks = (drinks: readonly SignatureDrink[]): SignatureDrink[] =>
  [...drinks].sort((a, b) => Number(b.listed) - Number(a.listed) || b.sold_7d - a.sold_7d || byName(a, b))

export const drinkFigures = (drink: SignatureDrink): Fact[] => [
  fact('phone.bar.drink_price', formatMoney(drink.price)),
  fact('phone.bar.drink_margin', formatMoney(drink.gross_margin)),
  fact('phone.bar.drink_sold_7d', glasses(drink.sold_7d)),
  fact('phone.bar.drink_glasses_left', glasses(drink.glasses_left)),
]

export const missingSpiritsText = ({ missing_spirits }: SignatureDrink): string =>
  missing_spirits
    .map(({ name, quantity: count }) => translate('phone.bar.missing_item', { name, count }))
    .join(translate('phone.bar.list_sep'))

/**
 * The name doubles as the row's key, so it has to be unique within the stock.
 */
export const spiritRows = ({ stock }: BarDetail): Row[] =>
  stock.map(({ name, quantity: n }) => ({ key: name, title: name, side: translate('phone.bar.portions_n', { n }) }))

/**
 * Concerts come before agreements that are still pending. The latter are bare titles without an
 * id, so their index serves as the key.
 */
export const bookingRows = ({ concerts, pending_agreements }: BarDetail): Row[] => [
  ...concerts.map((concert) => ({
    key: concert.concert_id,
    icon: 'singer',
    title: concert.singer_name,
    lines: [concertTimeRange(concert)],
  })),
  ...pending_agreements.map((title, key) => ({ key, icon: 'hourglass', title })),
]
