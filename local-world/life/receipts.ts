/** Things done that leave a receipt in the story. Each changes purse, bag or looks and tells of it in one moment. */
import type { DishResearchStep, ResultDetail, ScratchCell } from '@/game/core/story/details'
import type { FeedRecord } from '@/game/core/story/log-records'
import { hairstyleDescriptions } from '@/game/sprites/hairstyle-descriptions'
import { give } from '../books/bag'
import { rememberDish } from '../books/highlights'
import { inventDish } from '../books/kitchen'
import { earn, pay } from '../books/purse'
import { writePhase } from '../books/story'
import { buy, drawCards, shoppingList } from '../books/trade'
import { garmentsOf, restyle, wear } from '../books/wardrobe'
import { BY_RARITY } from '../catalogue/cards'
import { placeName } from '../catalogue/city-plan'
import { GARMENTS } from '../catalogue/garments'
import type { Goods } from '../catalogue/item'
import { itemOf, nameOf } from '../catalogue/items'
import { BARBER, CLOTHES, MARKET, TAILOR } from '../catalogue/places'
import { pick } from '../ground/chance'
import { dayOf } from '../ground/game-time'
import { next, type Stage } from '../ground/stage'
import { fill, say, type Pair } from '../ground/words'
import type { KeptCard, Resident } from '../memory'
import { ACCESSORIES, CLOTHS, FLOPS, HAIR_WISHES, STYLE_WISHES, TICKETS } from '../texts/receipts'
import { LUCA, VIVI } from '../texts/regulars'
import { floatSum, toast } from './signs'

export type Receipt = (stage: Stage, me: Resident, card: KeptCard) => void

const result = (content: Pair, result_detail?: ResultDetail): FeedRecord => ({
  record_type: 'interaction_result',
  content,
  result_detail,
})

const step = (action_kind: string, content: Pair, more: FeedRecord = {}) => ({
  ...result(content),
  action_kind,
  ...more,
})

const onThePhone = (stage: Stage, me: Resident, card: KeptCard, steps: FeedRecord[]) =>
  writePhase(stage, me, card, { kind: 'interaction', interaction_type: 'phone', name: say('On the phone', '用手机') }, [
    ...steps,
    step('leave', say('Puts the phone away.', '收起手机。')),
  ])

const inTheKitchen = (stage: Stage, me: Resident, card: KeptCard, items: FeedRecord[]) =>
  writePhase(
    stage,
    me,
    card,
    { kind: 'interaction', interaction_type: 'kitchen', name: say('In the kitchen', '在厨房') },
    items,
  )

export const idlePhone: Receipt = (stage, me, card) => onThePhone(stage, me, card, [])

export const guide: Receipt = (stage, me, card) =>
  onThePhone(stage, me, card, [
    step('open', say('Means to check the time.', '本来只想看一眼几点了。')),
    step('read', say('Reads up on this instead.', '结果研究起了这个。'), {
      guide_key: next(me, 'guides', ['fishing', 'pets', 'tailoring', 'farm', 'singer', 'dish_research']),
    }),
  ])

export const draw: Receipt = (stage, me, card) => {
  const { price, cards } = drawCards(stage, me, 3)
  const drawn = cards.map(({ template_id, setName, rarity, duplicate, description }) => ({
    template_id,
    name: nameOf(template_id),
    card_set: setName,
    rarity,
    is_new: !duplicate,
    value: BY_RARITY[rarity].price,
    description,
  }))
  onThePhone(stage, me, card, [
    step('open', say('Opens the card club and blows on one thumb.', '打开卡牌俱乐部，朝拇指吹了口气。'), {
      guide_key: 'gacha',
    }),
    step('draw', say('Draws three cards.', '抽了三张卡。'), {
      result_detail: { kind: 'gacha_draw', cards: drawn, price },
    }),
  ])
  floatSum(stage, me, -price)
}

/** Two of a kind: one wins a little, the other loses; over the weeks the lottery is ahead. */
export const tickets: Receipt = (stage, me, card) => {
  const prize = me.turns.prizes === undefined ? 30 : 5
  me.turns.prizes = prize
  const { cells, ...kind } = next(me, 'tickets', TICKETS)
  const scratch = (sum: number) => ({
    ...kind,
    cells: cells(sum).map((value): ScratchCell => ({
      kind: value ? 'amount' : 'jackpot',
      value,
      win: sum > 0 && value === sum,
      revealed: true,
    })),
    total_win: sum,
    lucky_star: false,
  })
  const price = 2 * kind.price
  me.footprints.scratch ??= dayOf(stage.world.time)
  pay(stage, me, price, { kind: 'scratch_ticket', party: 'lottery' })
  earn(stage, me, prize, { kind: 'scratch_prize', party: 'lottery' })
  onThePhone(stage, me, card, [
    step('open', say('Picks the two tickets that look friendliest.', '挑了两张看着最面善的刮刮乐。')),
    step('scratch', say('Scratches both.', '两张都刮了。'), {
      result_detail: { kind: 'scratch_ticket', tickets: [scratch(prize), scratch(0)] },
    }),
  ])
  floatSum(stage, me, prize - price)
}

const NOT_ON_THE_LIST: Goods[] = [
  ['tpl:ingredient.tomato', 3],
  ['tpl:ingredient.potato', 2],
  ['tpl:food.lemonade', 2],
]

export const groceries: Receipt = (stage, me, card) => {
  const list = shoppingList(stage.world, me)
  const goods = [...new Map([...list, ...NOT_ON_THE_LIST.slice(list.length - 1)])]
  const lines = buy(stage, me, goods, { kind: 'grocery_purchase', party: MARKET, card: card.card_id })
  floatSum(stage, me, -lines.reduce((sum, { subtotal }) => sum + subtotal, 0))
}

export const kitchen: Receipt = (stage, me, card) =>
  inTheKitchen(stage, me, card, [
    result(
      next(me, 'kitchen', [
        say('Looks into the fridge until it has an idea.', '盯着冰箱看，直到有了主意。'),
        say('Chops everything, then reads the recipe.', '先把东西全切了，再看菜谱。'),
      ]),
    ),
    result(say('Lights the stove.', '点火，热锅。')),
  ])

const ROASTING = say('roasting', '烤')
const HEATS = [say('low heat', '小火'), say('high heat', '大火'), say('medium heat', '中火')]
const stepsFor = (needs: Goods[]): DishResearchStep[] =>
  needs.map(([item, quantity], index) => ({ ingredient_name: nameOf(item), quantity, heat_label: HEATS[index % 3]! }))

export const dish: Receipt = (stage, me, card) => {
  const known = me.dishes.length
  const { name, taste, rarity, effects, price, needs } = inventDish(stage, me)
  if (me.dishes.length > known) rememberDish(stage, me, name)
  const invented = { dish_name: name, dish_description: taste, rarity, effects, price }
  const found = fill(say('A new dish: {name}!', '新菜诞生：{name}！'), { name })
  inTheKitchen(stage, me, card, [
    result(found, { kind: 'dish_research', technique_label: ROASTING, steps: stepsFor(needs), ...invented }),
    result(say('Writes it down at once, on the flour bag.', '赶紧记下来，就记在面粉袋上。')),
  ])
  toast(stage, me, found, 'key')
}

export const flop: Receipt = (stage, me, card) => {
  const failure_reason = next(me, 'flops', FLOPS)
  const steps = stepsFor([
    ['tpl:ingredient.flour', 1],
    ['tpl:ingredient.egg', 2],
    ['tpl:ingredient.salt', 3],
  ])
  inTheKitchen(stage, me, card, [
    result(failure_reason, { kind: 'dish_research', technique_label: ROASTING, steps, rarity: null, failure_reason }),
  ])
}

function charge(stage: Stage, me: Resident, fee: number, deal: Parameters<typeof pay>[3]) {
  pay(stage, me, fee, deal)
  floatSum(stage, me, -fee)
}

export const tailoring: Receipt = (stage, me, card) => {
  const item = next(me, 'garments', GARMENTS)
  const { name, price, facts } = itemOf(item)
  const attribute = { kind: next(me, 'perks', ['mood_boost', 'fishing_luck', 'animal_affinity']), tier: 'rare' }
  charge(stage, me, 12, { kind: 'machine_fee', party: TAILOR, card: card.card_id })
  give(stage, me, item, 1, 'made', { attribute })
  writePhase(stage, me, card, { kind: 'event', name: say('Off the machine', '做好了') }, [
    result(name, {
      kind: 'tailoring',
      style_name: name,
      color_name: next(me, 'cloths', CLOTHS),
      garment_name: name,
      rarity: 'rare',
      outfit_style: facts?.outfit_style ?? 1,
      outfit_variant: facts?.outfit_variant ?? 1,
      attribute_kind: attribute.kind,
      maker_name: me.name,
      studio_name: placeName(TAILOR),
      reference_price: price,
    }),
  ])
}

const AT_THE_SALON = {
  kind: 'shared_context',
  context_type: 'haircut',
  name: say('Before and after', '焕然一新'),
} as const

/** A cut of the same family, in the same colour: its player is to know it again. */
export const haircut: Receipt = (stage, me, card) => {
  const before = me.appearance
  const own = hairstyleDescriptions.find(({ id }) => id === before.hair_style) ?? hairstyleDescriptions[0]!
  const alike = hairstyleDescriptions.filter(
    (cut) => cut !== own && cut.group.en === own.group.en && cut.colors === own.colors,
  )
  const cut = alike.length ? pick(stage.world, alike) : own
  const colour = cut.colors.find(({ id }) => id === before.hair_variant) ?? cut.colors[0]!
  restyle(stage, me, { hair_style: cut.id, hair_variant: colour.id })
  const names = { style_name: cut.name, color_name: colour.name, barber_name: LUCA.name }
  writePhase(stage, me, card, AT_THE_SALON, [
    result(cut.name, {
      kind: 'haircut',
      before,
      after: me.appearance,
      request: next(me, 'cuts', HAIR_WISHES),
      ...names,
    }),
  ])
  charge(stage, me, 18, { kind: 'haircut_fee', party: BARBER, card: card.card_id })
}

export const styling: Receipt = (stage, me, card) => {
  const before = me.appearance
  const fee = 25
  const others = ACCESSORIES.filter(([style]) => style !== before.accessory_style)
  const [accessory_style, accessory] = next(me, 'accessories', others)
  const newest = garmentsOf(me).at(-1)
  if (newest) wear(stage, me, newest)
  restyle(stage, me, { accessory_style, accessory_variant: 1 })
  const changes = [...(newest ? [nameOf(newest.template_id)] : []), accessory]
  const request = next(me, 'styles', STYLE_WISHES)
  writePhase(stage, me, card, AT_THE_SALON, [
    result(accessory, {
      kind: 'styling',
      before,
      after: me.appearance,
      changes,
      fee,
      duration_minutes: 10,
      stylist_name: VIVI.name,
      request,
    }),
  ])
  charge(stage, me, fee, { kind: 'clothing_purchase', party: CLOTHES })
}
