/** Sample data for the feed: every kind of `SystemNoticeDetail` and every kind of `ResultDetail`. */
import type {
  CombatAction,
  CombatSide,
  ResultDetail,
  ScratchCell,
  SystemNoticeDetail,
} from '@/game/core/story/receipt-records'
import type { Appearance } from '@/game/core/world/records'

/**
 * Pairs an English and a Chinese wording of one text. The tests draw their stories with the locale
 * set to en, so patterns such as /Refined.*Lantern soup/ match the first argument, and rewording
 * it here can break them.
 */
export const both = (en: string, zh: string) => ({ en, zh })

/**
 * The look that both the haircut and the styling start from. Their `after` spreads this object and
 * overrides only what changed, so the haircut differs in hair style (2 to 7) and hair variant (2
 * to 5) alone, while the styling changes the outfit too. A new value here reaches both receipts,
 * on both sides of the comparison.
 */
const before: Appearance = {
  skin: 2,
  eyes: 1,
  hair_style: 2,
  hair_variant: 2,
  outfit_style: 1,
  outfit_variant: 1,
  accessory_style: null,
  accessory_variant: null,
}

/**
 * Marks each amount equal to `winning` as a win: with 20 as the winning amount, the first ticket
 * below gets three winning cells, at indexes 0, 4 and 8. Without a second argument no positive
 * amount wins, but a value of 0 would. The ticket's `total_win` isn't derived from the cells, so
 * keep the two in step by hand.
 */
const cells = (values: number[], winning = 0): ScratchCell[] =>
  values.map((value) => ({ kind: 'amount', value, win: value === winning, revealed: true }))

/**
 * The target is the side opposite the actor, and `left` is the health of that target, not of the
 * one who moves. In move 8 the second side misses, so its 42.3 is the health that the first side
 * still has.
 */
const move = (
  index: number,
  side: CombatSide,
  damage: number,
  left: number,
  outcome: CombatAction['outcome'],
): CombatAction => ({
  action_index: index,
  actor_side: side,
  target_side: side === 'first' ? 'second' : 'first',
  skill_name: side === 'first' ? both('Crane step', '鹤步') : both('Low sweep', '扫堂腿'),
  damage,
  target_hp_after: left,
  outcome,
})

/**
 * Both cooking experiments hold this same array, the one that succeeds and the one that fails, so
 * changing it in place would alter both.
 */
const steps = [
  { ingredient_name: both('Pumpkin', '南瓜'), quantity: 1, heat_label: both('low heat', '小火') },
  { ingredient_name: both('Ginger', '生姜'), quantity: 2, heat_label: both('high heat', '大火') },
]

/**
 * `satisfies` checks each entry but keeps its own type, so a test can read
 * `results.scratch.tickets` without narrowing by `kind` first. The receipt tests depend on many of
 * these values. The long fractions in the fight must be drawn as 42.3 and 57.7, and they agree
 * with the moves: Otis has 15 left after move 7 and loses those 15 in move 9. Only three of the
 * nine moves are listed, as the closing exchange. The lucky cat ticket has a cell of each kind,
 * drawn as 2|5|10|50|1||×3|POT, and its price of 2 is part of the expected total of $7.
 */
export const results = {
  haircut: {
    kind: 'haircut',
    before,
    after: { ...before, hair_style: 7, hair_variant: 5 },
    style_name: both('Tousled crop', '碎短发'),
    color_name: both('Chestnut', '栗色'),
    barber_name: 'Rosa',
    request: both('Something the wind cannot ruin.', '风吹不乱的那种。'),
  },
  styling: {
    kind: 'styling',
    before,
    after: { ...before, hair_style: 11, hair_variant: 3, outfit_style: 7, outfit_variant: 2 },
    changes: [both('Hair: long waves', '发型：大波浪'), both('Clothes: Sunday best', '衣服：周日盛装')],
    fee: 68,
    duration_minutes: 45,
    stylist_name: 'Rosa',
    request: both('Surprise me.', '给我个惊喜。'),
  },
  tailoring: {
    kind: 'tailoring',
    style_name: both('Jacket', '夹克'),
    color_name: both('Indigo', '靛蓝'),
    garment_name: both('Harbour jacket', '港口夹克'),
    rarity: 'epic',
    outfit_style: 7,
    outfit_variant: 3,
    attribute_kind: 'fishing_luck',
    maker_name: 'Finn',
    studio_name: both('The Thimble', '顶针工坊'),
    leveled_to: 'skilled',
    reference_price: 240,
  },
  dish: {
    kind: 'dish_research',
    technique_label: both('Stewing', '炖'),
    steps,
    rarity: 'refined',
    dish_name: both('Lantern soup', '灯笼汤'),
    effects: ['mood_boost', 'sickness_resist'],
    dish_description: both('Sweet first, then it bites.', '先甜，后劲是辣的。'),
    price: 18,
  },
  flop: {
    kind: 'dish_research',
    technique_label: both('Frying', '炒'),
    steps,
    rarity: '',
    failure_reason: both('The pan will recover. In time.', '锅会好起来的，需要点时间。'),
  },
  combat: {
    kind: 'combat_result',
    context: 'friendly_spar',
    summary: both('Finn wins on points', '小满险胜'),
    action_count: 9,
    winner_side: 'first',
    actors: [
      { side: 'first', name: 'Finn', role_id: 'mei', hp_remaining: 42.30000000000001, max_hp: 100, damage_dealt: 90 },
      { side: 'second', name: 'Otis', role_id: 'bo', hp_remaining: 0, max_hp: 90, damage_dealt: 57.69999999999999 },
    ],
    actions: [
      move(7, 'first', 24, 15, 'critical'),
      move(8, 'second', 0, 42.30000000000001, 'miss'),
      move(9, 'first', 15, 0, 'decisive'),
    ],
    aftermath: [both('Otis owes a lemonade.', '奥蒂斯欠一杯柠檬水。')],
  },
  gacha: {
    kind: 'gacha_draw',
    price: 15,
    cards: [
      {
        template_id: 'card.cats.calico',
        name: both('Calico', '卡牌·三花'),
        card_set: both('Cats of the city', '城里的猫'),
        rarity: 'common',
        is_new: false,
        value: 2,
        description: both('Three colours, one opinion.', '三种颜色，一个主意。'),
      },
      {
        template_id: 'card.beasts.phoenix',
        name: both('Phoenix', '卡牌·凤凰'),
        card_set: both('Fabled beasts', '传说异兽'),
        rarity: 'legendary',
        is_new: true,
        value: 80,
        description: both('Still warm.', '还是温的。'),
      },
    ],
  },
  scratch: {
    kind: 'scratch_ticket',
    tickets: [
      {
        card_key: 'three_alike',
        card_name: both('Three Alike', '三连星'),
        theme: both('Match three to win', '三个相同即中奖'),
        price: 5,
        cells: cells([20, 5, 100, 2, 20, 50, 10, 5, 20], 20),
        total_win: 20,
        lucky_star: true,
      },
      {
        card_key: 'maneki',
        card_name: both('Lucky Cat', '招财猫'),
        theme: both('Find the cats', '找到猫咪'),
        price: 2,
        total_win: 0,
        lucky_star: false,
        fragment_name: both('Peace', '安'),
        cells: [
          ...cells([2, 5, 10, 50, 1]),
          { kind: 'cat', value: 0, win: false, revealed: true },
          { kind: 'multiplier', value: 3, win: false, revealed: true },
          { kind: 'jackpot', value: 0, win: false, revealed: false },
        ],
      },
    ],
  },
} satisfies Record<string, ResultDetail>

/**
 * The sums add up, so change the amounts together. In the report, 612 revenue + 12 staff meals -
 * 204.5 ingredients - 160 wages - 55 rent - 18 refunds gives the net profit of 186.5. In the wage,
 * 40 + 55 paid and 25 owed make 120. The lists cover both plural and singular (34 pieces and 1),
 * and channels with and without named senders. `writeSampleDay` attaches each entry to a
 * standalone notice.
 */
export const details = {
  report: {
    kind: 'restaurant_daily_report',
    net_profit: 186.5,
    revenue: 612,
    staff_meal_charged: 12,
    ingredient_cost: 204.5,
    wages_paid: 160,
    rent_paid: 55,
    refund_amount: 18,
    orders_served: 34,
    refund_count: 2,
    staff_evaluations: [
      { posting_id: 'job:player.chef', name: 'Bruno', piece_count: 34, attendance_ratio: 0.92 },
      { posting_id: 'job:player.buyer', name: 'Freya', piece_count: 1, attendance_ratio: 1 },
    ],
  },
  wage: {
    kind: 'wage_settlement',
    employee_name: 'Bruno',
    job_title: both('Chef', '厨师'),
    amount: 120,
    system_paid: 40,
    employer_paid: 55,
    employer_owed: 25,
    became_personal_debt: true,
  },
  rent: {
    kind: 'business_rent_change',
    closed_shop_name: both('The Kettle', '水壶小馆'),
    shops: [
      {
        shop_name: both('Lantern Kitchen', '灯笼厨房'),
        previous_daily_rent: 70,
        standard_daily_rent: 55,
        current_daily_rent: 0,
        rent_free_until_day: 9,
      },
    ],
  },
  ledger: {
    kind: 'ledger_entry',
    direction: 'expense',
    amount: 35,
    counterparty: both('Willow Flats', '柳岸公寓'),
    reason: both('Rent', '房租'),
    balance_after: 1249,
  },
  digest: {
    kind: 'phone_auto_read_digest',
    channels: [
      { channel: 'direct', label: both('Texts', '短信'), senders: ['Amara', 'Otis'], more_senders: 4, total: 9 },
      { channel: 'group', label: both('Maple Street', '枫树街群'), senders: [], more_senders: 0, total: 23 },
    ],
  },
} satisfies Record<string, SystemNoticeDetail>
