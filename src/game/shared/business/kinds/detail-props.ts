import type { BusinessKind, BusinessOf } from '@/app/api/business-records'

export type BusinessTab = 'overview' | 'menu' | 'stock' | 'staff'

/** The props of every kind's detail view. A view may have several root elements: BusinessConsole lays them out. */
export interface DetailProps<Kind extends BusinessKind> {
  business: { [One in Kind]: BusinessOf<One> }[Kind]
  full?: boolean // a page of its own, not a card
}
