/*
 * Mounts the stock chart against a scripted `/game/market/bars` answer, first to make it fail and
 * recover, then to change the symbol while requests are still running.
 */
import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import StockTrend from './StockTrend.vue'

test("a failed stock chart can be retried; a chart never shows another stock's prices", async () => {
  const { answers } = await enterScriptedWorld({ '/game/market/bars': refusal(400) })
  const trend = mount(StockTrend, { props: { symbol: 'A' } })
  await wait()
  expect(trend.text()).toContain('Chart failed to load')

  // B answers after C although it is asked first, so its prices arrive when C is already on show.
  const delays: Record<string, number> = { A: 0, B: 500, C: 100 }
  answers['/game/market/bars'] = async ({ symbol = '' }) => {
    await new Promise((answer) => setTimeout(answer, delays[symbol]))
    return symbol === 'C' ? {} : { bars: [{ price: 1 }, { price: 2 }] }
  }
  await trend.get('button').trigger('click')
  await wait(1)
  // Prices 1 and 2 span the whole height: the lowest is at y 30, the highest at 30 - 28 = 2.
  expect(trend.get('polyline').attributes('points')).toBe('0,30 100,2')

  await trend.setProps({ symbol: 'B' })
  expect(trend.text()).toContain('Loading the chart')
  await trend.setProps({ symbol: 'C' })
  // Long enough for B's late answer to arrive as well.
  await wait(3000)
  expect(trend.text()).toContain('No chart data')
  trend.unmount()
})
