import type { AdminRoleProfile } from '@/app/api/admin-records'
import { concernUrgencyLabel } from '@/app/labels/enum-labels'

interface ProfileSection {
  heading: string
  listed: boolean
  texts: string[] // Markdown; each text is rendered separately, so that its markup can't affect the next one
}

const stanceLine = ({ name, feelings, address, stance }: AdminRoleProfile['relationships'][number]) =>
  [name, feelings.join('/'), ...(address ? [`称呼：${address}`] : []), stance].join(' | ')

export function profileSections(profile: AdminRoleProfile): ProfileSection[] {
  const { self_cognition, player_stance, relationships, concerns, long_term } = profile
  const stances = [...(player_stance ? [{ ...player_stance, name: '我的玩家' }] : []), ...relationships]
  const worries = concerns.map(({ item, urgency, action }) => `${item} | ${concernUrgencyLabel(urgency)} | ${action}`)
  return [
    { heading: '自我认知', listed: false, texts: self_cognition },
    { heading: '关系立场', listed: true, texts: stances.map(stanceLine) },
    { heading: '当前牵挂', listed: true, texts: worries },
    { heading: '长期追求', listed: true, texts: long_term },
  ]
}
