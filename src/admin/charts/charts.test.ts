import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import AdminColumnChart from './AdminColumnChart.vue'
import AdminTrendChart from './AdminTrendChart.vue'
import { placeLine, pointList, showsLabel, showsTrendLabel, sparklinePoints, splitTrendSeries } from './chart-geometry'

const upTo = (count: number) => Array.from({ length: count }, (_, index) => index)

test('a chart with many days labels only every n-th day, but always the last', () => {
  expect(upTo(30).filter((index) => showsLabel(index, 30, 8))).toEqual([0, 4, 8, 12, 16, 20, 24, 29])
  expect(upTo(8).filter((index) => showsLabel(index, 8, 8))).toHaveLength(8)
  expect(upTo(30).filter((index) => showsTrendLabel(index, 30))).toEqual([0, 5, 10, 15, 20, 25, 29])
})

test.each([
  [[5, null, 7], '0,26 100,2'],
  [[null, 3], ''],
  [[4, 4], '0,26 100,26'],
])('the sparkline of %j has the points "%s"', (series, points) =>
  expect(pointList(sparklinePoints(series))).toBe(points),
)

test('a day without a value is a gap in the trend chart, not a zero', async () => {
  const values = [1, null, 2, 4]
  expect(splitTrendSeries(values, 4).map(pointList)).toEqual(['12.5,75', '62.5,50 87.5,0'])
  const series = [{ label: '收款', color: 'red', values }]
  const chart = mount(AdminTrendChart, { props: { labels: ['1', '2', '3', '4'], series, format: String } })
  await chart.get('[aria-label="2，收款：无数据"]').trigger('click')
  expect(chart.emitted('select')).toEqual([[1]])
  await chart.setProps({ series: [{ ...series[0]!, values: [null] }] })
  expect(chart.text()).toContain('没有已封日的收款记录')
})

test.each([
  ['grouped', [1, 4], ['25%', '100%']],
  ['stacked', [1, 4], ['20%', '80%']],
  ['grouped', [0, 0], ['0%', '0%']],
] as const)('%s columns of %j have the heights %j', (mode, values, heights) => {
  const series = ['入', '出'].map((label) => ({ key: label, label }))
  const chart = mount(AdminColumnChart, { props: { mode, series, columns: [{ key: 1, label: '1 日', values }] } })
  expect(chart.findAll<HTMLElement>('.bars i').map((bar) => bar.element.style.height)).toEqual(heights)
  expect(chart.get('.column').attributes('title')).toBe(`1 日：入 ${values[0]} · 出 ${values[1]}`)
})

test('a line chart has room for its reference line, and labels the first, last, lowest and highest value', () => {
  const { points, referenceY } = placeLine([3, 2, 5, null, 2, 5, 4, 4], 1)
  expect(referenceY).toBe(92)
  expect(points[2]).toMatchObject({ x: 31.25, y: 18 })
  expect(points.filter(({ labelled }) => labelled).map(({ index }) => index)).toEqual([0, 1, 5, 7])
  expect(placeLine([4, 4], null).line).toBe('25.00,92.00 75.00,92.00')
})
