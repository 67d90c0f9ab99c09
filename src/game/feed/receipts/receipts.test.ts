import { expect, test } from 'vitest'
import type { ResultDetail, ScratchTicket } from '@/game/core/story/receipt-records'
import { at } from '@/game/core/testing/story-fixtures'
import { drawStory } from '../testing/draw-story'
import { results } from '../testing/sample-details'
import { using } from '../testing/story-writer'
import { isScratchedOpen } from './scratch-coating'

const drawResult = (result_detail: ResultDetail) =>
  drawStory((story) => story.event('e', '', at(480)).phase(using('phone', ''), { result_detail }))

test.each([
  [[-12, 20], '+ $8'],
  [[-12], '- $12'],
  [[10, -10], '- $0'],
  [[0.05, 0.05], '+ $0.2'],
])('a receipt with the amounts %j shows the total "%s"', (sums, total) => {
  const commerce_lines = sums.map(
    (sum) => ({ name: 'Tea', subtotal: Math.abs(sum), direction: sum > 0 ? 'income' : 'expense' }) as const,
  )
  const { texts } = drawStory((story) => story.event('e', '', at(480)).phase({ ...using('stall', ''), commerce_lines }))
  expect(texts('.total span')).toEqual([total])
})

const [ticket, luckyCat] = [results.scratch.tickets[0]!, results.scratch.tickets[1]!]

test.each<[Partial<ScratchTicket>, string[]]>([
  [{}, ['Won +$20', 'A lucky star']],
  [{ jackpot_won: 500, lucky_star: false }, ['Jackpot! +$500']],
  [{ total_win: 0, lucky_star: false, fragment_name: 'Joy' }, ['No luck this time', 'Charm fragment “Joy”']],
])('a scratch ticket with %j reveals its result only after it is scratched', async (changes, outcome) => {
  const detail: ResultDetail = {
    kind: 'scratch_ticket',
    tickets: [{ ...ticket, cells: [...ticket.cells], ...changes }],
  }
  const { page, texts } = drawResult(detail)
  expect(page.find('.is-win, .foot p, .board ul:not([aria-hidden=true])').exists()).toBe(false)
  await page.get('button').trigger('click')
  expect(texts('.foot p')).toEqual(outcome)
  expect(page.find('.is-win').exists()).toBe(changes.total_win !== 0)
  expect(drawResult(detail).texts('.foot p')).toEqual(outcome) // the ticket stays open when it is drawn again elsewhere
})

test.each([
  [[luckyCat, luckyCat], []],
  [[luckyCat, { ...ticket, price: JSON.parse('"5"') }], ['- $7']], // the backend may send a sum as a string
])('scratch tickets show their total price, or none if all are free lucky cat tickets: $1', (tickets, spent) => {
  expect(drawResult({ kind: 'scratch_ticket', tickets }).texts('.sum')).toEqual(spent)
})

test.each([
  [55, false],
  [56, true],
])('a scratch ticket with %i percent of its coating removed counts as open: %s', (percent, isOpen) => {
  expect(isScratchedOpen(new Uint8ClampedArray(1600).fill(255).fill(0, 0, percent * 16))).toBe(isOpen)
})

test('a scratch ticket shows the value of each of its fields', () => {
  const { texts } = drawResult({ kind: 'scratch_ticket', tickets: [luckyCat] })
  expect(texts('.board li').join('|')).toBe('2|5|10|50|1||×3|POT')
})

test('a drawn card shows its back if its image fails to load, and each card opens its own details', async () => {
  const { page } = drawResult(results.gacha)
  await page.get('.card > img').trigger('error')
  expect(page.findAll('.card > img').map((art) => art.attributes('src'))).toEqual([
    '/assets/cards/card-back.png',
    '/assets/cards/beasts/phoenix.png',
  ])
  await page.findAll('.card')[1]!.trigger('click')
  expect(page.text()).toMatch(/Back to the pack.*Phoenix.*see its back/)
})

test('a fight receipt expands to show the fighters and the last moves', async () => {
  const { page, texts } = drawResult(results.combat)
  expect(page.find('.fighter').exists()).toBe(false)
  await page.get('button').trigger('click')
  expect(texts('.fighter')).toEqual([
    expect.stringMatching(/^WIN.*Finn.*You.*42.3\/100/),
    expect.stringMatching(/^Otis\s*HP 0\/90.*57.7$/),
  ])
  expect(page.text()).toContain('Closing exchange · last 3 moves')
  expect(texts('li.miss')[0]).toMatch(/^08.*Otis · Low sweep → Finn.* 42.3\D*DODGE$/)
})

test.each([
  [results.dish, /Refined.*Lantern soup.*\$18$/],
  [results.flop, /Kitchen disaster.*In time\.$/],
])('a cooking experiment shows the new dish or the reason for its failure: $1', (result, text) => {
  expect(drawResult(result).texts('.receipt')[0]).toMatch(text)
})
