import type { BusinessKind, BusinessOf } from '@/app/api/business-records'

export type BusinessTab = 'overview' | 'menu' | 'stock' | 'staff'

/** What the console hands to the view of every kind. A view is a run of sections; the console spaces them. */
export interface DetailProps<Kind extends BusinessKind> {
  business: { [One in Kind]: BusinessOf<One> }[Kind]
  full?: boolean // a page of its own, not a card
}
