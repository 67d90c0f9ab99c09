/** What a newcomer has brought and what awaits it, in sentences for the story of its arrival. */
import { AUNTS_SHOPS } from '../../catalogue/belongings'
import { SHOPS } from '../../catalogue/businesses/shops'
import { STOCKS } from '../../catalogue/businesses/stocks'
import { placeName } from '../../catalogue/places/city-plan'
import { itemOf } from '../../catalogue/things/items'
import { callName, fill, inMoney, listOf, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { inItsTurn } from '../../state/people/newcomers'
import { jobTitle } from '../../state/work/jobs'
import { BAGS, USUAL_BAGS } from '../../texts/newcomers/arrival'

const POSTED = say('{name} posts a first hello to the city.', '{name}发了第一条动态，跟这座城打了个招呼。')
const GREETED = say(
  '{name} posts a first hello. {greeter} texts a welcome, and borrows a little; {lender} lends a little for the first days.',
  '{name}发了第一条动态。{greeter}发短信来欢迎，顺便借走一点钱；{lender}则借给{name}一点，好应付头几天。',
)

/**
 * Returns five sentences in both languages, all filled from the same `words`, so a new placeholder
 * in any of the texts needs an entry there. `tellArrival` puts them between the journey and the
 * pen friend.
 */
export function broughtAlong(world: World, me: Resident): Pair[] {
  // An item without a quantity counts as one: clothing with quantity 3 and another piece without
  // any make 4.
  const count = (type: string) =>
    me.bag.reduce((sum, { template_id, quantity = 1 }) => sum + (itemOf(template_id).type === type ? quantity : 0), 0)
  // The greeter is whoever sent the first text. Without texts the id is '', nobody is found, and
  // the story uses POSTED instead of GREETED.
  const greeter = world.residents[me.texts[0]?.from ?? '']
  // Checks the debtor, so that money which the newcomer has lent out isn't mistaken for a loan to
  // it.
  const lender = me.finance.personal_debts.find(({ debtor_id }) => debtor_id === me.id)
  const { kind, works } = inItsTurn(me, AUNTS_SHOPS)
  // Empty names and a loan of 0 only keep this from failing when something is missing. Shares have
  // no such fallback: a symbol that isn't in STOCKS would throw here. Without a job, the place is
  // the newcomer's home.
  const words = {
    greeter: callName(greeter?.name ?? '', world.locale),
    lender: callName(lender?.creditor_name ?? '', world.locale),
    name: callName(me.name, world.locale),
    garments: String(count('clothing')),
    cards: String(count('card')),
    songs: String(me.songs.length),
    cat: fill(say('{cat} the cat', '小猫{cat}'), { cat: me.details.cats?.[0]?.name ?? '' }),
    loan: inMoney(me.finance.loans[0]?.principal ?? 0),
    firms: listOf(Object.keys(me.shares.positions).map((symbol) => STOCKS[symbol]!.name)),
    shop: SHOPS[kind].name,
    hand: SHOPS[kind].staff[0]!,
    works,
    job: me.job ? jobTitle(me.job.posting) : '',
    place: placeName(me.job?.place ?? me.home),
  }
  // The hobbies tag may be one word, a list or missing. Wrapping and flattening it covers all
  // three, and only the first hobby chooses the sentence; an unknown one gets USUAL_BAGS.
  return [
    BAGS[[me.tags.hobbies].flat()[0] ?? ''] ?? USUAL_BAGS,
    say(
      'A rug, a picture, a plant, a table and its lamp have gone ahead. The bank lent {loan} for the move; what was left over went into shares of {firms}.',
      '地毯、挂画、盆栽、边几和台灯先一步到了。搬家向银行借了 {loan}，余下的钱买了{firms}的股票。',
    ),
    say('Noodles and a little clipped tree were ordered on the way here.', '来的路上点了一碗面，还订了一盆球形绿植。'),
    greeter ? GREETED : POSTED,
    say(
      'A job is waiting ({job}, {place}). An aunt has gone travelling and left {name} the keys to {shop}, where {hand} {works} on as before.',
      '有份工作在等着（{job}，{place}）。姑妈出门远游，把{shop}的钥匙留给了{name}，照旧由{hand}{works}。',
    ),
  ].map((sentence) => fill(sentence, words))
}
