/** Every screen of the client. The code of most screens is loaded only when a navigation first needs it. */
import type { RouteMeta, RouteRecordRaw } from 'vue-router'

declare module 'vue-router' {
  interface RouteMeta {
    playerUi?: true // a screen for players: it has the game's look and the player's language
    title?: string // text key of the screen's name in the browser tab; only for players' screens
    requiresAuth?: boolean
    requiresAdmin?: true
    authFlow?: 'complete-signup' | 'forgot-password'
    adminNav?: string // the route whose navigation item is highlighted
    adminTitle?: string
    adminSection?: 'world' | 'players' | 'settings'
    narrowAllowed?: true // an operators' page that also fits a narrow screen
  }
}

const authFlow = () => import('@/entry/sign-in/AuthFlowView.vue')

const open = (title?: string): RouteMeta => ({ playerUi: true, requiresAuth: false, title })
const player = (title?: string): RouteMeta => ({ playerUi: true, requiresAuth: true, title })

const world = (adminNav: string, adminTitle: string): RouteMeta => ({ adminNav, adminTitle, adminSection: 'world' })
const players = (adminNav: string, adminTitle: string): RouteMeta => ({ adminNav, adminTitle, adminSection: 'players' })
const settings = (adminNav: string, adminTitle: string): RouteMeta => ({
  adminNav,
  adminTitle,
  adminSection: 'settings',
  narrowAllowed: true,
})

export const routes: RouteRecordRaw[] = [
  {
    path: '/guest',
    name: 'guestEntry',
    component: () => import('@/entry/sign-in/GuestEntryView.vue'),
    meta: player('guest.title'),
  },
  {
    path: '/data-use',
    name: 'aiDataUse',
    component: () => import('@/entry/welcome/AiDataUseView.vue'),
    meta: player('pregame.ai_data.title'),
  },
  {
    path: '/account',
    name: 'account',
    component: () => import('@/entry/account/AccountView.vue'),
    meta: player('account.title'),
  },
  { path: '/', name: 'login', component: () => import('@/entry/sign-in/LoginView.vue'), meta: open() },
  {
    path: '/auth/complete-signup',
    name: 'completeSignup',
    component: authFlow,
    meta: { ...open('pregame.auth.complete_signup_title'), authFlow: 'complete-signup' },
  },
  {
    path: '/auth/forgot-password',
    name: 'forgotPassword',
    component: authFlow,
    meta: { ...open('pregame.auth.forgot_password_title'), authFlow: 'forgot-password' },
  },
  {
    path: '/worlds',
    name: 'worlds',
    component: () => import('@/entry/worlds/WorldLobbyView.vue'),
    meta: player('pregame.lobby.brand'),
  },
  {
    path: '/welcome',
    name: 'newUserGuide',
    component: () => import('@/entry/welcome/NewUserGuideView.vue'),
    meta: player('pregame.guide.title'),
  },
  {
    path: '/community-group',
    name: 'communityGroup',
    component: () => import('@/entry/welcome/CommunityGroupView.vue'),
    meta: player('pregame.community.page_title'),
  },
  {
    path: '/survey',
    name: 'survey',
    component: () => import('@/entry/survey/SurveyView.vue'),
    meta: player('pregame.survey.title'),
  },
  {
    path: '/worlds/:worldId/roles',
    name: 'worldRoles',
    component: () => import('@/entry/roles/RoleSelectView.vue'),
    meta: player('pregame.role_select.brand'),
  },
  { path: '/world/:worldId', name: 'game', component: () => import('@/game/shell/GameView.vue'), meta: player() },
  {
    path: '/create-world',
    name: 'createWorld',
    component: () => import('@/entry/worlds/WorldCreationView.vue'),
    meta: { ...player('pregame.world_create.title'), requiresAdmin: true },
  },
  {
    path: '/admin',
    component: () => import('@/admin/layout/AdminLayout.vue'),
    meta: { requiresAuth: true, requiresAdmin: true },
    children: [
      {
        path: '',
        name: 'adminHome',
        component: () => import('@/admin/home/AdminHomeView.vue'),
        meta: { adminNav: 'adminHome', adminTitle: '值班台' },
      },
      {
        path: 'city',
        name: 'adminCity',
        component: () => import('@/admin/economy/city/AdminCityView.vue'),
        meta: world('adminCity', '城市概况'),
      },
      {
        path: 'money',
        name: 'adminMoney',
        component: () => import('@/admin/economy/money/AdminMoneyView.vue'),
        meta: world('adminMoney', '资金'),
      },
      {
        path: 'items',
        name: 'adminItems',
        component: () => import('@/admin/economy/items/AdminItemsView.vue'),
        meta: world('adminItems', '物品与市场'),
      },
      {
        path: 'business',
        name: 'adminBusiness',
        component: () => import('@/admin/economy/business/AdminBusinessView.vue'),
        meta: world('adminBusiness', '经营观测'),
      },
      {
        path: 'food',
        name: 'adminFood',
        component: () => import('@/admin/economy/food/AdminFoodView.vue'),
        meta: world('adminFood', '餐饮'),
      },
      {
        path: 'jobs',
        name: 'adminJobs',
        component: () => import('@/admin/economy/jobs/AdminJobsView.vue'),
        meta: world('adminJobs', '职业报表'),
      },
      {
        path: 'users',
        name: 'adminUsers',
        component: () => import('@/admin/users/AdminUsersView.vue'),
        meta: players('adminUsers', '用户与角色'),
      },
      {
        path: 'users/:userId',
        name: 'adminUserDetail',
        component: () => import('@/admin/users/AdminUserDetailView.vue'),
        meta: players('adminUsers', '用户'),
      },
      {
        path: 'roles/:roleId',
        name: 'adminRole',
        component: () => import('@/admin/role/AdminRoleView.vue'),
        meta: players('adminUsers', '角色调查'),
      },
      {
        path: 'reports',
        name: 'adminReports',
        component: () => import('@/admin/reports/AdminReportsView.vue'),
        meta: players('adminReports', '举报'),
      },
      {
        path: 'shop-orders',
        name: 'adminShopOrders',
        component: () => import('@/admin/orders/AdminShopOrdersView.vue'),
        meta: players('adminShopOrders', '道具订单'),
      },
      {
        path: 'settings/access',
        name: 'adminAccess',
        component: () => import('@/admin/access/AdminAccessView.vue'),
        meta: settings('adminAccess', '准入与问卷'),
      },
      {
        path: 'settings/community',
        name: 'adminCommunity',
        component: () => import('@/admin/community/AdminCommunityView.vue'),
        meta: settings('adminCommunity', '社区入口'),
      },
    ],
  },
  {
    path: '/world/:worldId/create-role',
    name: 'createRoleInWorld',
    component: () => import('@/entry/roles/RoleCreationView.vue'),
    meta: player('pregame.role_create.create'),
  },
  {
    path: '/account/delete',
    name: 'accountDelete',
    component: () => import('@/entry/account/AccountDeleteView.vue'),
    meta: player('pregame.account_delete.title'),
  },
  { path: '/:unknown(.*)*', redirect: '/worlds' },
]
