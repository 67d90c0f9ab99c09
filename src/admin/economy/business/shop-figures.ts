/*
 * Computes what the business page shows about single shops: ledger totals for a window, the range
 * of recorded days, a gym's remaining lessons and the facts about a shop's inside. Ledger totals
 * use only days that had ended when the city was saved. The facts depend on the shop's kind, and a
 * kind without facts gives an empty list.
 */
import type { BusinessShopRow, BusinessWindow, GymRoster, ShopInside, ShopLedgerDay } from '@/app/api/admin-records'
import { sumOf, sumOrNull } from '../report/numbers'

export type ListedShop = BusinessShopRow & { ledger: ReturnType<typeof shopLedgerInWindow> }

/** Leaves out the day of the snapshot, because that day had not ended. */
export function shopLedgerInWindow(shop: BusinessShopRow, { start_day, end_day }: BusinessWindow, snapshotDay: number) {
  // For a window of days 3 to 4 and a snapshot on day 4, the last day counted is 3. If the
  // snapshot precedes the window's end, the totals therefore cover fewer days.
  const lastDay = Math.min(end_day, snapshotDay - 1)
  const entries = shop.daily_summaries.filter(({ day_number }) => day_number >= start_day && day_number <= lastDay)
  return {
    entries,
    revenue: sumOrNull(entries, (day) => day.revenue),
    costs: sumOrNull(entries, (day) => day.supply_cost + day.payroll_paid + day.rent_paid + day.refund_amount),
    profit: sumOrNull(entries, (day) => day.net_profit),
  }
}

export function ledgerDayRange(entries: ShopLedgerDay[]): string {
  const days = entries.map(({ day_number }) => day_number)
  // The check for an empty list is needed because Math.min without arguments returns Infinity.
  return days.length ? `D${Math.min(...days)}–D${Math.max(...days)}` : '无保留记录'
}

/**
 * Adds up the packs of every member, so a member with several coaches counts with all of their
 * packs.
 */
export const remainingLessons = ({ members }: GymRoster): number =>
  sumOf(members, ({ lesson_packs }) => sumOf(lesson_packs, ({ remaining }) => remaining))

const fact = (label: string, count: number, unit: string) => ({ label, value: `${count} ${unit}` })

export function shopInsideFacts(inside: ShopInside): { label: string; value: string }[] {
  switch (inside.kind) {
    case 'restaurant':
      return [
        { label: '营业状态', value: inside.resting ? '歇业' : '营业' },
        fact('菜品', inside.menu.length, '道'),
        fact('员工', inside.employees.length, '人'),
        fact('库存种类', inside.stock.length, '类'),
      ]
    case 'tailor_studio':
    case 'workshop':
      return [fact('设备数量', inside.workstation_count, '台'), fact('占用设备', inside.workstations_in_use, '台')]
    case 'barbershop':
      return [
        fact('等候', inside.waiting_count, '人'),
        fact('服务中', inside.serving_count, '人'),
        fact('员工', inside.employees.length, '人'),
      ]
    case 'grocery': {
      const pieces = sumOf(inside.stock, ({ quantity }) => quantity)
      return [fact('库存种类', inside.stock.length, '类'), fact('库存数量', pieces, '件')]
    }
    case 'gym':
      return [
        fact('教练人数', inside.coaches.length, '人'),
        fact('具备授课资格', inside.coaches.filter(({ can_serve }) => can_serve).length, '人'),
      ]
    case 'bar':
    case 'furniture_workshop':
      return []
    default:
      // Reached only if the data has a kind that its type does not know. An error shows the
      // mismatch, where an empty list would look like a shop without facts.
      throw new Error('经营投影缺少类别')
  }
}
