/*
 * Turns the item ledger's totals, days, top items and kinds into texts, tiles, chart columns and
 * bars for display. Counts pass through one formatter and get their Chinese units here, while the
 * sums themselves arrive ready in the report. The list of series is shared: it supplies the labels
 * and also decides the order of the values in each day's column.
 */
import { formatCount } from '@/admin/admin-format'
import type { ItemAccountFlow, ItemLedgerReport, LineageBatch } from '@/app/api/admin-records'
import { craftQualityLabel } from '@/app/labels/enum-labels'
import { scaledBars } from '../report/scaled-bars'

export const batchTitle = ({ name, quality }: Pick<LineageBatch, 'name' | 'quality'>): string =>
  quality ? `${name}（${craftQualityLabel(quality)}）` : name

/**
 * With no templates the join gives an empty string, which is falsy, so the dash takes its place.
 */
export const accountTemplatesText = ({ top_templates }: ItemAccountFlow): string =>
  top_templates.map(({ name, quantity }) => `${name} ${formatCount(quantity)}`).join(' · ') || '—'

const tile = (label: string, count: number, unit: string, sub: string) => ({
  label,
  value: formatCount(count),
  unit,
  sub,
})

export const itemTiles = (totals: ItemLedgerReport['totals']) => [
  tile('流水行数', totals.rows, '', `${formatCount(totals.distinct_templates)} 种物品`),
  tile('铸造件数', totals.minted_quantity, '件', '源科目放出，不含转化'),
  tile('销毁件数', totals.destroyed_quantity, '件', '汇科目吞没，不含转化'),
  tile('容器间转移', totals.moved_quantity, '件', '背包、库存、货架之间'),
  tile('转化次数', totals.conversions, '次', '做菜等原料变成品'),
  tile('经手容器', totals.active_containers, '个', '窗口内有进出'),
]

export const itemSeries = [
  { key: 'minted', label: '铸造' },
  { key: 'moved', label: '转移' },
  { key: 'destroyed', label: '销毁' },
] as const

/**
 * Each value sits at its series' index in `itemSeries`, so reordering that list moves labels and
 * values together.
 */
export const itemColumns = (daily: ItemLedgerReport['daily']) =>
  daily.map((day) => ({
    key: day.day_number,
    label: `第${day.day_number}日`,
    values: itemSeries.map(({ key }) => day[key]),
  }))

const rowsAndPieces = ({ rows, quantity }: { rows: number; quantity: number }) =>
  `${formatCount(rows)} 行 · ${formatCount(quantity)} 件`

export const topItemBars = (items: ItemLedgerReport['top_items']) =>
  scaledBars(
    items,
    ({ quantity }) => quantity,
    (item) => ({ key: item.template_id, label: item.name, title: item.template_id, value: rowsAndPieces(item) }),
  )

/**
 * Bar length follows the number of rows here, but the quantity in `topItemBars`; the text beside
 * the bar gives both.
 */
export const itemKindBars = (kinds: ItemLedgerReport['kinds']) =>
  scaledBars(
    kinds,
    ({ rows }) => rows,
    (one) => ({ key: one.kind, label: one.label, value: rowsAndPieces(one) }),
  )
