/*
 * Turns a business report into CSV text and hands it to the browser as a download. The text starts
 * with the world and the coverage of both windows, followed by one row for each day with a column
 * per business kind and a total. Day figures come from the same function as the page's figures, so
 * an unrecorded day stays empty here too.
 */
import type { BusinessReport } from '@/app/api/admin-records'
import { dayReceipts } from './business-figures'
import { businessKinds, kindLabel } from './business-kinds'

const BYTE_ORDER_MARK = '\uFEFF'
const RELEASE_AFTER_MS = 60_000 // some browsers lose a download whose object URL is released at once

/**
 * Rounding also removes binary noise: 10.1 + 20.2 is written as 30.3. A real zero stays 0.
 */
const amountCell = (amount: number | null) => (amount === null ? '' : Number(amount.toFixed(2)))

/** Puts an apostrophe before a text that a spreadsheet would otherwise run as a formula. */
const escapeFormula = (text: string) => (/^[=+\-@\t\r]/.test(text) ? `'${text}` : text)

const quoted = (cell: string | number) => `"${String(cell).replaceAll('"', '""')}"`

export function buildBusinessCsv({ world_id, current, previous, daily }: BusinessReport): string {
  const rows = [
    ['世界', escapeFormula(world_id)],
    ['口径', '游戏日现金收款，含系统餐厅，不是GDP；缺失日留空'],
    ['本期覆盖天数', current.covered_days, '请求天数', current.expected_days],
    ['上期覆盖天数', previous.covered_days, '请求天数', previous.expected_days],
    ['游戏日', '期间', '数据状态', ...businessKinds.map(kindLabel), '总收款'],
    ...daily.map((day) => [
      day.day_number,
      day.day_number >= current.start_day ? '本期' : '上期',
      day.receipts ? '已覆盖' : '缺失或未封日',
      ...[...businessKinds, 'all' as const].map((kind) => amountCell(dayReceipts(day, kind))),
    ]),
  ]
  return BYTE_ORDER_MARK + rows.map((cells) => cells.map(quoted).join(',')).join('\r\n')
}

export function downloadBusinessCsv(report: BusinessReport) {
  const address = URL.createObjectURL(new Blob([buildBusinessCsv(report)], { type: 'text/csv;charset=utf-8;' }))
  const download = `经营观测-${report.world_id}-${report.current.expected_days}游戏日.csv`
  Object.assign(document.createElement('a'), { href: address, download }).click()
  setTimeout(() => URL.revokeObjectURL(address), RELEASE_AFTER_MS)
}
