/** The texts and links for the home page's list of things that need an operator. */
import type { RouteLocationRaw } from 'vue-router'
import type { AttentionItem } from '@/app/api/admin-records'
import { describeAgo, describeElapsed, formatBeijingTime, worldDisplayName } from '../admin-format'
import { lookUp, type StatusInfo } from '../state/status-tables'

interface AttentionLine {
  title: string
  detail: string
  to: RouteLocationRaw
}

const ATTENTION_KINDS: Record<AttentionItem['kind'], StatusInfo> = {
  world_paused: { label: '故障', tone: 'danger' },
  delivery_stale: { label: '注意', tone: 'warn' },
  census_stale: { label: '故障', tone: 'danger' },
  census_anomalies: { label: '注意', tone: 'warn' },
  billing_webhooks_pending: { label: '待办', tone: 'neutral' },
  content_reports_open: { label: '待办', tone: 'warn' },
}

export const attentionKindInfo = (kind: string) => lookUp(ATTENTION_KINDS, '待处理类型', kind)

export const attentionActionLabel: Record<AttentionItem['kind'], string> = {
  world_paused: '查看世界',
  delivery_stale: '查看世界',
  census_stale: '查看普查',
  census_anomalies: '查看普查',
  billing_webhooks_pending: '查看订单',
  content_reports_open: '处理举报',
}

export function describeAttention(item: AttentionItem, now: Date): AttentionLine {
  if (item.kind === 'billing_webhooks_pending') {
    const { latest_event_type, latest_error, latest_received_at } = item
    return {
      title: `支付回调待处理 ${item.pending_count} 条`,
      detail: `最近一条 ${latest_event_type} · ${latest_error || '等待处理'} · ${describeAgo(latest_received_at, now)}`,
      to: { name: 'adminShopOrders' },
    }
  }
  if (item.kind === 'content_reports_open') {
    return {
      title: `玩家举报待处理 ${item.open_count} 条`,
      detail: `最早一条提交于 ${describeAgo(item.oldest_created_at, now)}`,
      to: { name: 'adminReports' },
    }
  }
  const world = worldDisplayName(item)
  const to = { name: 'adminCity', query: { world: item.world_id } }
  switch (item.kind) {
    case 'world_paused':
      return { title: `${world} 已暂停`, detail: `暂停期间全城静止，等同线上故障 · 停在第 ${item.game_day} 日`, to }
    case 'delivery_stale':
      return {
        title: item.delivery_updated_at
          ? `${world} 交付 ${describeElapsed(item.delivery_updated_at, now) ?? '不到 1 分钟'}未更新`
          : `${world} 没有可用交付`,
        detail: `下次执行 ${formatBeijingTime(item.next_execution_time)}`,
        to,
      }
    case 'census_stale': {
      const saved = `普查停在第 ${item.census_day} 日 · 最后保存 ${formatBeijingTime(item.census_updated_at)}`
      return {
        title: `${world} 普查未跟上世界`,
        detail: `世界第 ${item.game_day} 日 · ${item.census_day == null ? '尚无普查' : saved} · 相关报表不是当前数据`,
        to,
      }
    }
    case 'census_anomalies':
      return {
        title: `城市普查异常 ${item.messages.length} 项`,
        detail: `${world} · 第 ${item.day_number} 日${item.sealed ? '' : '（进行中）'} · ${item.messages.join('；')}`,
        to: { ...to, query: { ...to.query, day: String(item.day_number) } },
      }
  }
}
