/*
 * Defines the business kinds with their labels and chart colours, and the tab value that stands
 * for all of them. The ordered list of kinds is derived from the label table, so moving an entry
 * there also moves tabs and CSV columns.
 */
import type { BusinessKind } from '@/app/api/business-records'

export type KindTab = BusinessKind | 'all'

export const adminBusinessKinds: Record<BusinessKind, { label: string; color: string }> = {
  restaurant: { label: '餐饮', color: 'var(--admin-chart-1)' },
  gym: { label: '健身', color: 'var(--admin-chart-2)' },
  tailor_studio: { label: '裁缝', color: 'var(--admin-chart-3)' },
  barbershop: { label: '造型', color: 'var(--admin-chart-4)' },
  workshop: { label: '加工', color: 'var(--admin-chart-5)' },
  grocery: { label: '零售', color: 'var(--admin-chart-7)' },
  bar: { label: '酒吧', color: 'var(--admin-chart-6)' },
  furniture_workshop: { label: '家具', color: 'var(--admin-chart-8)' },
}

/**
 * Object.keys returns plain strings; this check narrows them back to the kind type.
 */
const isKind = (key: string): key is BusinessKind => key in adminBusinessKinds

/** The order is that of the page's tabs and of the columns in the CSV file. */
export const businessKinds = Object.keys(adminBusinessKinds).filter(isKind)

/**
 * Groceries and furniture workshops are absent, so they get no rows of city shop orders.
 */
export const cityShopKinds: BusinessKind[] = ['restaurant', 'bar', 'gym', 'barbershop', 'tailor_studio', 'workshop']

export const kindLabel = (kind: BusinessKind): string => adminBusinessKinds[kind].label
