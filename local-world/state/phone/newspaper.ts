/** The newspaper: it comes out each morning, about the day before. Articles are not stored, but computed on request. */
import type { NewspaperArticle } from '@/app/api/newspaper'
import { WARES } from '../../catalogue/businesses/market'
import { nameOf } from '../../catalogue/things/items'
import { DAY, dayOf, HOUR } from '../../ground/game-time'
import { fill, type Pair } from '../../ground/words'
import type { World } from '../../memory'
import { FEATURES, FIGURES, PRICES, type Story } from '../../texts/phone/newspaper'
import { warePrice } from '../market/merchants'

const COMES_OUT = 6 * HOUR
const WATCHED = WARES.filter(({ stocked, pricing }) => stocked && pricing === 'floating')
const WRITERS = ['lena', 'bo', 'ada'] // personas who write the feature, the prices and the figures

type Written = [story: Story, words: Record<string, Pair | string>]

const ISSUES_KEPT = 28

/** Returns the days that have an issue, newest first. Without a writer for the feature article, no issue comes out. */
export function issueDays(world: World): number[] {
  if (!writer(world, 0)) return []
  const newest = dayOf(world.time - COMES_OUT)
  const oldest = Math.max(1, world.ledger.firstDay, newest - ISSUES_KEPT + 1)
  return Array.from({ length: Math.max(0, newest - oldest + 1) }, (_, age) => newest - age)
}

const writer = ({ residents }: World, column: number) =>
  Object.values(residents).find(({ persona }) => persona === WRITERS[column])

function feature({ residents }: World, day: number): Written {
  const locals = Object.values(residents).filter(({ persona }) => persona !== 'newcomer' && persona !== WRITERS[0])
  return [FEATURES[day % FEATURES.length]!, { who: locals[(day * 5) % locals.length]!.name }]
}

function prices(world: World, day: number): Written | null {
  const moves = WATCHED.map((ware) => ({
    item: ware.item,
    was: warePrice(world, ware, day - 1),
    is: warePrice(world, ware, day),
  }))
  const { 0: cheaper, [WATCHED.length - 1]: dearer } = moves.toSorted((a, b) => a.is / a.was - b.is / b.was)
  if (!cheaper || !dearer || cheaper.is >= cheaper.was || dearer.is <= dearer.was) return null
  const words = Object.entries({ cheaper, dearer }).flatMap(([name, { item, was, is }]) => [
    [name, nameOf(item)],
    [`${name}Was`, String(was)],
    [`${name}Is`, String(is)],
  ])
  return [PRICES, Object.fromEntries(words)]
}

function figures({ ledger }: World, day: number): Written | null {
  const isOfDay = ({ at }: { at: number }) => at >= (day - 1) * DAY && at < day * DAY
  const money = ledger.money.filter(isOfDay)
  if (!money.length) return null
  const wages = money.filter(({ kind }) => kind.endsWith('_wage')).reduce((sum, { amount }) => sum + amount, 0)
  const meals = money.filter(({ kind }) => kind === 'restaurant_meal').length
  const made = ledger.things.filter((line) => line.why === 'made' && isOfDay(line)).length
  return [FIGURES, { meals: String(meals), made: String(made), wages: String(wages) }]
}

export function articlesOf(world: World, day: number): NewspaperArticle[] {
  const columns = [feature(world, day), day > 2 ? prices(world, day - 1) : null, figures(world, day - 1)]
  return columns.flatMap((written, column) => {
    const author = writer(world, column)
    if (!written || !author) return []
    const [title = '', ...paragraphs] = written[0].map((text) => fill(text, written[1])[world.locale])
    return { article_id: day * 10 + column, title, paragraphs, author_name: author.name, author_role_id: author.id }
  })
}

export function articleById(world: World, id: number): NewspaperArticle | undefined {
  const day = Math.floor(id / 10)
  return issueDays(world).includes(day) ? articlesOf(world, day).find(({ article_id }) => article_id === id) : undefined
}
