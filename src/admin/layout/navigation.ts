import type { AdminIconName } from '../widgets/admin-icons'

interface NavGroup {
  heading: string
  carriesWorld?: true
  hasPicker?: true
  items: { route: string; label: string; icon: AdminIconName }[]
}

export const settingsNav: NavGroup = {
  heading: '设置',
  carriesWorld: true,
  items: [
    { route: 'adminAccess', label: '准入与问卷', icon: 'shield' },
    { route: 'adminCommunity', label: '社区入口', icon: 'qr' },
  ],
}

export const adminNavGroups: NavGroup[] = [
  { heading: '', items: [{ route: 'adminHome', label: '值班台', icon: 'pulse' }] },
  {
    heading: '世界',
    carriesWorld: true,
    hasPicker: true,
    items: [
      { route: 'adminCity', label: '城市概况', icon: 'city' },
      { route: 'adminMoney', label: '资金', icon: 'money' },
      { route: 'adminItems', label: '物品与市场', icon: 'box' },
      { route: 'adminBusiness', label: '经营观测', icon: 'briefcase' },
      { route: 'adminFood', label: '餐饮', icon: 'bowl' },
      { route: 'adminJobs', label: '职业报表', icon: 'briefcase' },
    ],
  },
  {
    heading: '玩家',
    items: [
      { route: 'adminUsers', label: '用户与角色', icon: 'users' },
      { route: 'adminShopOrders', label: '道具订单', icon: 'card' },
      { route: 'adminReports', label: '举报', icon: 'shield' },
    ],
  },
  settingsNav,
]
