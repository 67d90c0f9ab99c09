/*
 * Runs the UI store against a real router on a fake browser history, and checks that the open
 * screens, the URL and the history entries agree after sequences of moves. `openGame` builds a
 * fresh router, Pinia and store for a test and binds them once the link has been loaded. Tests
 * then pass moves to `inTurn`, which lets the history settle between them, and read `screens` and
 * `trail`. Many cases are rows of tables. The clock is fake, so a delayed step back arrives only
 * when a test advances the time.
 */
import { createPinia, disposePinia, setActivePinia } from 'pinia'
import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { ref } from 'vue'
import { createRouter } from 'vue-router'
import { setLocale } from '@/app/messages/catalogue'
import { trackEvent } from '@/app/telemetry/analytics'
import { reportError } from '@/app/telemetry/crash-reports'
import { findScreen, SCREEN_REGISTRY } from '@/ui-kit/registry/screens'
import { queryOf } from './page-address'
import { createLateHistory } from './testing/late-history'
import { type UiStore, useUiStore } from './ui-store'

const isWide = ref(false)
// Vitest hoists this call above the declaration of `isWide`. The factory therefore must not read
// the ref itself; it returns a function that reads it later, when the layout is asked for.
vi.mock('@/ui-kit/layout/wide-layout', () => ({ useWideLayout: () => isWide }))
// With `spy`, the real functions still run, but their calls are recorded for the assertions.
vi.mock('@/app/telemetry/analytics', { spy: true })
vi.mock('@/app/telemetry/crash-reports', { spy: true })
vi.mock('@/app/start/deployment-locale', () => ({ deploymentLocale: () => 'en' }))

const GAME = '/world/w1?role_id=ann'
/**
 * A step back in the fake history takes 50 ms, so 300 ms leaves room for several. The async
 * variant also lets promises resolve between timers, which the router's navigations need.
 */
const settle = () => vi.advanceTimersByTimeAsync(300)

type Move = (ui: UiStore) => unknown

async function openGame(query = '') {
  vi.useFakeTimers({ now: new Date(2026, 10, 15) })
  // Calls recorded by earlier tests would otherwise count in this one. The locale and `isWide` are
  // reset below for the same reason: they are shared by the whole file, and some tests change
  // them.
  vi.clearAllMocks()
  setLocale('zh')
  isWide.value = false
  const browser = createLateHistory()
  const routes = [
    { path: '/elsewhere', component: {} },
    { path: '/world/:worldId', name: 'game', component: {} },
  ]
  const router = createRouter({ history: browser.history, routes })
  // The router replaces the current entry on its first navigation, so this one takes over the fake
  // history's initial entry. The game then gets the second entry, with a page before it that Back
  // could wrongly reach.
  await router.push('/elsewhere')
  await router.push(GAME + query)
  const pinia = createPinia()
  setActivePinia(pinia)
  const ui = useUiStore()
  // Bound only now, when the current route already holds the link's query, as after a page load.
  ui.bindRouter(router)
  onTestFinished(() => {
    // Stops the store's effects. Otherwise they would outlive the test and could still react to
    // the shared `isWide`.
    disposePinia(pinia)
    vi.useRealTimers()
  })
  // `trail` leaves out the entry for `/elsewhere`, then cuts the common address and the `&` after
  // it. The game's first view thus becomes an empty string, and the log becomes `surface=log`.
  return {
    ui,
    router,
    browser,
    /** The game's history entries up to the current one, each without the address that all of them share. */
    trail: () =>
      browser
        .trail()
        .slice(1)
        .map((path) => path.replace(GAME, '').slice(1)),
    screens: () => ui.navigationFrames.map(({ screenId }) => screenId).join(' '),
    // The result of a move is not awaited; the clock is advanced instead. Moves that should follow
    // each other without a pause must therefore be made inside a single function.
    async inTurn(...moves: Move[]) {
      for (const move of moves) {
        move(ui)
        await settle()
      }
    },
  }
}

const back: Move = (ui) => ui.navigateBack()
/**
 * The tables below are built before any store exists. These helpers take the arguments now and
 * make the call once `inTurn` passes in the store.
 */
const dock =
  (surface: Parameters<UiStore['setDockSurface']>[0]): Move =>
  (ui) =>
    ui.setDockSurface(surface)
const screen =
  (...args: Parameters<UiStore['openScreen']>): Move =>
  (ui) =>
    ui.openScreen(...args)
const app =
  (...args: Parameters<UiStore['openPhoneApp']>): Move =>
  (ui) =>
    ui.openPhoneApp(...args)

describe('links', () => {
  const MOMENTS = ['profile', 'likes', 'activity', 'photo', 'post']
  type Page = [query: string, frames: string]
  // The frames are listed from the surface inwards, including parents that the query does not
  // name: `player_page=shop-orders` opens the shop and, on top of it, the orders.
  const pages: Page[] = [
    ['surface=fishtank', 'surface.fishtank'],
    ...['requests', 'bank', 'housing', 'shopping', 'gacha', 'my_business', 'singer', 'martial', 'news'].map(
      (app): Page => [`surface=phone&phone=${app}`, `surface.phone phone.${app}`],
    ),
    ...['outfit', 'note', 'gesture', 'call'].map((page): Page => [
      `surface=player&player_page=${page}`,
      `surface.player player.${page}`,
    ]),
    ['surface=player&player_page=shop-orders', 'surface.player player.shop player.shop-orders'],
    ['surface=player&player_page=energy-entries', 'surface.player player.shop player.energy-entries'],
    ['surface=role&role_detail=attributes', 'surface.role role.attributes-detail'],
    ['surface=role&role_detail=work', 'surface.role role.work-detail'],
    ...['debt', 'album', 'recipes', 'drinks', 'songs'].map((page): Page => [
      `surface=assets&asset_detail=${page}`,
      `surface.assets assets.${page}-detail`,
    ]),
    ['surface=assets&asset_detail=fishing_log', 'surface.assets assets.fishing-log-detail'],
    ['surface=assets&asset_detail=furniture', 'surface.assets assets.furniture-layout'],
    ['detail=market', 'surface.recap detail.market'],
    ['detail=market:tea', 'surface.recap detail.market-item'],
    ['detail=changelog', 'surface.recap detail.changelog'],
    ['detail=changelog:2026-11-15-mobile-apps', 'surface.recap detail.changelog-entry'],
    [
      'surface=role&profile=bo&role_detail=skill&role_skill=fishing',
      'surface.role role.other-profile role.skills-detail role.skill-detail',
    ],
    ['surface=phone&phone=comms&comms=contacts&thread=t1', 'surface.phone phone.comms phone.comms.thread'],
    ['surface=phone&phone=jobs&job=j1', 'surface.phone phone.jobs phone.jobs.detail'],
    ['surface=phone&phone=stocks&stock=TEA', 'surface.phone phone.stocks phone.stocks.detail'],
    ['surface=phone&phone=delivery&shop=p1', 'surface.phone phone.delivery phone.delivery.shop'],
    [
      'surface=phone&phone=moments&moments_channel=city&moments_path=[{"kind":"post","id":"7","commentId":3}]',
      'surface.phone phone.moments phone.moments.post',
    ],
    [
      `surface=phone&phone=moments&moments_channel=city&moments_path=${JSON.stringify(MOMENTS.map((kind) => ({ kind, id: '7', commentId: null })))}`,
      `surface.phone phone.moments ${MOMENTS.map((kind) => `phone.moments.${kind}`).join(' ')}`,
    ],
    ['surface=player&player_page=shop-item&player_item=card', 'surface.player player.shop player.shop-item'],
    [
      'surface=player&player_page=wallet&wallet_tab=food&player_shop=p1&player_food=soup',
      'surface.player player.wallet player.wallet.shop player.wallet.checkout',
    ],
    ['surface=backpack&item=i1&detail=guide:a:b', 'surface.backpack backpack.item-detail detail.guide'],
    ['surface=assets&asset_detail=holding&asset_symbol=TEA', 'surface.assets assets.holdings assets.holding-detail'],
    ['surface=assets&asset_detail=business&asset_business=bar', 'surface.assets assets.business-detail'],
    ['surface=log&map=1&map_root=r&map_place=p', 'surface.log map.city map.place map.place-detail'],
    [
      'detail=merchant:m1&market_view=merchants&market_category=crop&market_query=tea&market_mine=1',
      'surface.recap detail.market-merchant',
    ],
    ['surface=wiki&detail=wiki:fishing', 'surface.wiki detail.wiki-entry'],
  ]

  test('are tested for every screen of the game', () => {
    const tried = pages.flatMap(([, frames]) => frames.split(' '))
    const inGame = SCREEN_REGISTRY.filter(({ navigationOwner }) => navigationOwner === 'ui-store').map(({ id }) => id)
    // A screen that the registry assigns to the UI store but that occurs in no row fails here, so
    // a new screen needs a link in the table.
    expect(inGame.filter((id) => !tried.includes(id))).toEqual([])
  })

  test.each(pages)(
    '%s opens its screens without changing the URL, and Back closes them one by one',
    async (query, frames) => {
      const { ui, router, screens, trail, inTurn } = await openGame(`&${query}`)
      expect(screens()).toBe(frames)
      // Guards against misspelt ids in the table: each one must exist in the registry.
      expect(frames.split(' ').filter((id) => !findScreen(id))).toEqual([])
      // Comparing entries instead of objects checks the order of the parameters, too. `rf` is not
      // in the opened address, so the match also shows that `queryOf` drops it.
      expect(Object.entries(queryOf(ui, { role_id: 'ann', rf: '1' }))).toEqual(
        Object.entries(router.currentRoute.value.query),
      )
      // `pop` takes off the frame that Back is about to close, and the loop ends when only the
      // surface is left. Three frames such as `surface.player player.shop player.shop-item` give
      // two steps back; a single frame gives none.
      for (const left = frames.split(' '); left.pop() && left.length;) {
        await inTurn(back)
        expect(screens()).toBe(left.join(' '))
      }
      // The parents were never opened as entries of their own. Back must replace the game's single
      // entry with them, not leave for `/elsewhere`.
      expect(trail()).toHaveLength(1)
      expect(() => ui.navigateBack()).toThrow(`当前页面 ${screens()} 没有可返回的父屏`)
    },
  )

  // Inserted 21 times into a list below, where the template string joins the copies with commas.
  // That is one page more than a moments trail may hold.
  const page = '{"kind":"post","id":"7"}'
  // An invalid part is ignored, and the nearest valid parent stays open: a wallet link with an
  // unusable shop still shows the wallet. `wiki:constructor` is included because plain objects
  // inherit a property of that name, so a careless lookup would find an entry.
  test.each([
    ['surface=cellar&thread=t1&profile=bo&item=i1&map_root=r', 'surface.recap'],
    ['surface=player&player_page=shop-item', 'surface.player'],
    ['surface=player&player_page=wallet&player_shop=p1', 'surface.player player.wallet'],
    ['surface=assets&asset_detail=holding', 'surface.assets'],
    ['surface=assets&asset_detail=business&asset_business=casino', 'surface.assets'],
    ['surface=role&role_detail=skill', 'surface.role'],
    ...['[', '[null]', '[{"kind":"story","id":"7"}]', '[{"kind":"post","id":7}]', `[${Array(21).fill(page)}]`].map(
      (path) => [`surface=phone&phone=moments&moments_path=${path}`, 'surface.phone phone.moments'],
    ),
    ...[':a', 'wiki:', 'wiki:constructor', 'a:b'].map((detail) => [`detail=${detail}`, 'surface.recap']),
    ['detail=changelog:2020-01-01-old', 'surface.recap detail.changelog'],
    ['map=1&detail=market', 'surface.recap detail.market'],
  ])('the invalid link %s falls back to %s', async (query, frames) => {
    expect((await openGame(`&${query}`)).screens()).toBe(frames)
  })
})

describe('the browser history', () => {
  // The order matters: a district can be opened only from the city map.
  const district: Move[] = [(ui) => ui.openMap(), (ui) => ui.openMapPlace('r')]
  // Each step needs the one before it, since a wallet shop is refused unless the wallet is open.
  const wallet = [
    dock('player'),
    screen('player.wallet'),
    screen('player.wallet.shop', { placeId: 'p' }),
    screen('player.wallet.checkout', { productKey: 'k' }),
  ]
  // Each row holds a title, the moves and the expected entries. The trail ends at the current
  // entry, so entries that Forward could still reach are not listed, and a step back shows as a
  // shorter trail.
  test.each<[string, Move[], string[]]>([
    [
      'opening a phone app adds an entry for the launcher and one for the app',
      [app('news', { newsTab: 'campaigns' })],
      ['', 'surface=phone', 'surface=phone&phone=news&news=campaigns'],
    ],
    ['Back from a phone app returns to the launcher', [app('bank'), back], ['', 'surface=phone']],
    [
      'switching surfaces removes the entries of the previous one, even after a tab change',
      [app('comms'), (ui) => ui.setPhoneCommsTab('contacts'), dock('log')],
      ['surface=log'],
    ],
    [
      'opening a district adds an entry for the city map and one for the district',
      district,
      ['', 'map=1', 'map=1&map_root=r'],
    ],
    [
      'closing the map returns to the page below it',
      [app('bank'), ...district, (ui) => ui.closeMap()],
      ['', 'surface=phone', 'surface=phone&phone=bank'],
    ],
    [
      'closing a district that is not available removes its entry',
      [...district, (ui) => ui.closeUnavailableMapRoot()],
      ['', 'map=1'],
    ],
    [
      'a completed wallet purchase removes the shop and checkout entries',
      [...wallet, (ui) => ui.showPlayerWalletHistory()],
      ['surface=player', 'surface=player&player_page=wallet&wallet_tab=history'],
    ],
    [
      'opening a page that is already open adds no entry',
      [dock('player'), screen('player.note'), screen('player.note')],
      ['surface=player', 'surface=player&player_page=note'],
    ],
    [
      'Back from the recipes returns to the skills page that opened them',
      [dock('role'), screen('role.skills-detail'), screen('assets.recipes-detail'), back],
      ['surface=role', 'surface=role&role_detail=skills'],
    ],
    [
      "Back from another resident's dossier returns to the previous surface",
      [dock('log'), (ui) => ui.openRoleProfile('bo'), back],
      ['surface=log'],
    ],
    [
      "the dock switches from another resident's dossier to that of the player's own resident",
      [(ui) => ui.openRoleProfile('bo'), dock('role')],
      ['surface=role'],
    ],
    [
      'Back from a detail page returns to the previous detail page',
      [
        (ui) => ui.openMarket('recap'),
        (ui) => ui.setMarketFilters({ query: 't' }),
        (ui) => ui.openMarketItem('tea', 'market'),
        back,
      ],
      ['', 'detail=market&market_query=t'],
    ],
    [
      "switching surfaces closes another resident's dossier",
      [(ui) => ui.openRoleProfile('bo'), dock('log')],
      ['surface=log'],
    ],
    [
      "opening a detail page closes another resident's dossier, and opening the map closes the detail page",
      [(ui) => ui.openRoleProfile('bo'), (ui) => ui.openMarket('recap'), (ui) => ui.openMap()],
      ['', 'surface=role&profile=bo', 'surface=role&detail=market', 'surface=role&map=1'],
    ],
    [
      'Back to a parent page that was never opened replaces the current entry',
      [dock('role'), screen('role.skill-detail', { skillKey: 'fishing' }), back],
      ['surface=role&role_detail=skills'],
    ],
    [
      'switching to the contacts tab closes the open chat thread',
      [app('comms'), screen('phone.comms.thread', { threadId: 't' }), (ui) => ui.setPhoneCommsTab('contacts')],
      ['', 'surface=phone', 'surface=phone&phone=comms', 'surface=phone&phone=comms&comms=contacts'],
    ],
    [
      'switching the moments channel closes the open post',
      [screen('phone.moments'), (ui) => ui.openMoment('post', 1), (ui) => ui.setMomentsChannel('city')],
      ['', ...['friends', 'city'].map((channel) => `surface=phone&phone=moments&moments_channel=${channel}`)],
    ],
    [
      'switching the assets tab closes the debt page',
      [dock('assets'), screen('assets.debt-detail'), (ui) => ui.setAssetsTab('farm')],
      ['surface=assets'],
    ],
    [
      'closing a detail page twice in quick succession closes only that page',
      [
        (ui) => ui.openMarket('recap'),
        (ui) => ui.openMarketItem('tea', 'market'),
        (ui) => [ui.navigateBack(), ui.navigateBack()],
      ],
      ['', 'detail=market'],
    ],
    [
      'a wide window has no entry for the city view',
      [dock('fishtank'), () => (isWide.value = true), dock('log'), dock('fishtank')],
      [''],
    ],
    [
      'switching to English closes a changelog note without an English text, and shows the list of notes',
      [(ui) => ui.openChangelogEntry('2026-11-06-pet-cats'), () => setLocale('en')],
      ['', 'detail=changelog'],
    ],
  ])('%s', async (_, moves, expected) => {
    const { ui, router, inTurn, trail } = await openGame()
    await inTurn(...moves)
    expect(trail()).toEqual(expected)
    // The trail alone would not reveal a store that shows something other than its URL, so the two
    // are compared as well.
    expect(queryOf(ui, { role_id: 'ann' })).toEqual(router.currentRoute.value.query)
  })

  test.each<[string, Move[], string[]]>([
    ['two Back calls go back only once', [back, back], ['', 'surface=phone']],
    ['after opening two surfaces, the last one is shown', [dock('log'), dock('backpack')], ['surface=backpack']],
    [
      'a detail page opened right after a surface change is kept',
      [dock('log'), (ui) => ui.openGuideDetail('g')],
      ['surface=log&detail=guide:g'],
    ],
    [
      'a map that is closed before its entry is written stays closed',
      [(ui) => ui.openMap(), back],
      ['', 'surface=phone', 'surface=phone&phone=bank'],
    ],
    [
      'a click on the phone in the dock shows the launcher, even if an app is still opening',
      [app('jobs'), dock('phone')],
      ['surface=phone'],
    ],
  ])('in quick succession: %s', async (_, moves, expected) => {
    const { ui, router, inTurn, trail } = await openGame()
    // The bank app opens and settles first, which leaves three entries. All moves of the row then
    // run inside one function, so the later ones start before the history has caught up with the
    // earlier ones.
    await inTurn(app('bank'), () => moves.forEach((move) => move(ui)))
    expect(trail()).toEqual(expected)
    expect(queryOf(ui, { role_id: 'ann' })).toEqual(router.currentRoute.value.query)
  })

  test('opening a page before Back has left the game keeps the player in the game', async () => {
    const { router, browser, inTurn } = await openGame()
    // Leaving the game waits for a promise that never resolves. The fake browser has already
    // stepped back to `/elsewhere` by then, but the router has not finished the navigation when
    // the bank app opens.
    router.beforeEach(({ name }) => name === 'game' || new Promise(() => {}))
    await inTurn(() => router.back(), app('bank'), dock('log'))
    expect(browser.trail()).toEqual(['/elsewhere', `${GAME}&surface=log`])
  })

  test('search text typed faster than the URL updates is not reverted', async () => {
    const { ui, router, inTurn, trail } = await openGame('&detail=market')
    const shown: string[] = []
    // Records what the store holds whenever one of the three navigations ends. If an older URL
    // were read back into the store, `t` or `te` would appear here instead of `tea`.
    router.afterEach(() => void shown.push(ui.marketFilters.query))
    await inTurn(() => ['t', 'te', 'tea'].forEach((query) => ui.setMarketFilters({ query })))
    // Typing only updates the current entry, so three changes still leave a single one.
    expect([shown, trail()]).toEqual([['tea', 'tea', 'tea'], ['detail=market&market_query=tea']])
  })

  // Two replacements turn the bank app's entry into one for the resident `bo`, while the entries
  // below it still belong to `ann`. Switching surfaces must then change only the current entry and
  // not step back over those of `ann`.
  test("switching surfaces leaves another resident's entries untouched", async () => {
    const { router, browser, inTurn } = await openGame()
    await inTurn(
      app('bank'),
      () => router.replace('/elsewhere'),
      () => router.replace('/world/w1?role_id=bo'),
      dock('log'),
    )
    expect(browser.trail().slice(-2)).toEqual([`${GAME}&surface=phone`, '/world/w1?role_id=bo&surface=log'])
  })

  // `$1` puts the value at index 1 into the title, since index 0 holds a function.
  test.each<[Move, string]>([
    [dock('log'), '&surface=log'],
    [back, ''],
  ])(
    'the current entry is replaced when the browser has lost the earlier ones (new query: $1)',
    async (move, query) => {
      const { ui, browser, inTurn } = await openGame()
      // `forgetEarlier` serves as a move and ignores the store. Afterwards the market's entry is
      // the first one, so a step back does nothing and no listener hears of it.
      await inTurn((ui) => ui.openMarket('recap'), browser.forgetEarlier, move)
      // The step back never arrives, so there is no event to wait for. The extra second gives the
      // store time to replace the entry instead.
      await vi.advanceTimersByTimeAsync(1000)
      expect([browser.trail(), ui.hasDetail]).toEqual([[GAME + query], false])
      // A further move shows that the lost step has not blocked later updates.
      await inTurn(dock('role'))
      expect(browser.trail()).toEqual([`${GAME}&surface=role`])
    },
  )

  test('a failed URL update is reported; the view stays, and the next update works', async () => {
    const { ui, router, inTurn, trail } = await openGame()
    // The spy would otherwise run the real reporting function.
    vi.mocked(reportError).mockImplementation(() => {})
    router.onError(() => {})
    // `beforeEach` returns the function that removes the guard again; it is used as a move further
    // down.
    const mend = router.beforeEach(() => Promise.reject(new Error('no')))
    await inTurn(dock('log'))
    // The state changes before the URL does, so the failed update does not undo the view.
    expect(ui.activeSurface).toBe('log')
    expect(reportError).toHaveBeenCalledWith(expect.any(Error), {
      stage: 'nav_sync',
      errorClass: 'bug',
      tags: { nav_mode: 'replace' },
    })
    await inTurn(mend, dock('role'))
    expect(trail()).toEqual(['surface=role'])
  })
})

// The rows cover pages whose parent is not open, empty or malformed arguments and unknown ids.
// `constructor` stands among the unknown screens because objects inherit that name.
test.each<[Move, string]>([
  [screen('assets.holding-detail', { symbol: 'TEA' }), '股票详情只能从持仓打开'],
  [screen('phone.comms.thread', { threadId: '' }), 'phone.comms.thread 需要 threadId'],
  [screen('phone.jobs.detail', { listingId: 7 }), '招聘详情只能从招聘页打开'],
  [screen('player.wallet.shop', { placeId: 'p' }), 'Wallet details require the player wallet'],
  [screen('assets.furniture-layout'), 'Furniture layout requires the home screen'],
  [screen('constructor'), 'Unknown managed screen: constructor'],
  [(ui) => ui.openChangelog(1.5), 'openChangelog 需要未读条数: 1.5'],
  [(ui) => ui.openWikiEntry('moon', 'menu'), 'openWikiEntry 需要有效词条 id: moon'],
  [(ui) => ui.openMapPlace('r'), '地点列表只能从城市地图打开'],
])('an invalid request to open a screen throws $1 and leaves the current screen open', async (move, message) => {
  const { ui, screens } = await openGame('&surface=assets')
  // The error must come from the call itself and not from a rejected promise, which `toThrow`
  // would not see here.
  expect(() => move(ui)).toThrow(message)
  expect(screens()).toBe('surface.assets')
})

test('the furniture editor hides the top bar and the dock, and can keep the player from leaving it', async () => {
  const { ui, inTurn, screens } = await openGame('&surface=assets&asset_detail=furniture')
  // A wide window normally shows the city view beside other pages, so its absence below is due to
  // the editor.
  isWide.value = true
  expect(ui).toMatchObject({
    assetsTab: 'home',
    shouldShowTopBar: false,
    shouldShowDock: false,
    shouldShowFishtank: false,
  })
  // Only one guard can be registered at a time: a second is refused until the first has been
  // removed.
  const unregisterOld = ui.registerNavigationGuard(async () => true)
  expect(() => ui.registerNavigationGuard(async () => true)).toThrow('already registered')
  unregisterOld()
  const guard = vi.fn(async () => false)
  ui.registerNavigationGuard(guard)
  // Calling the old `unregisterOld` again must not remove the newer guard. If it did, one of the
  // following moves would leave the editor.
  await inTurn(unregisterOld, back, dock('wiki'), app('bank'), (ui) => ui.openMap())
  expect(screens()).toBe('surface.assets assets.furniture-layout')
  // Clears the refused attempts from the count, so that the next check sees only the calls for one
  // permitted move.
  guard.mockClear().mockResolvedValue(true)
  await inTurn(dock('wiki'))
  expect([screens(), guard.mock.calls.length]).toEqual(['surface.wiki', 1])
  // The first `dock('wiki')` was refused, so it must not be reported. Only the permitted one is.
  expect(vi.mocked(trackEvent).mock.calls).toEqual([['wiki.opened', { entry_id: null, from: 'dock' }]])
})

test.each(['checkout=o1', 'checkout_canceled=o1'])(
  'returning from a payment with %s in the URL opens the shop, which the player can leave',
  async (order) => {
    const { screens, inTurn, router } = await openGame(`&${order}`)
    expect(screens()).toBe('surface.player player.shop')
    await inTurn(dock('recap'))
    // The order stays in the URL after the player has left, but it must not open the shop again.
    expect([screens(), router.currentRoute.value.fullPath]).toEqual(['surface.recap', expect.stringContaining(order)])
  },
)

test('opening a comment of the open moments post adds no history entry; at most 20 posts are kept open', async () => {
  const { ui, inTurn, trail } = await openGame('&surface=phone&phone=moments')
  await inTurn(
    (ui) => ui.openMoment('post', 1),
    (ui) => ui.openMoment('post', 1, 5),
  )
  // The number 1 is kept as the string '1'. The second call only adds the comment, so there are
  // two entries: the moments page and the post.
  expect([ui.momentsTrail, trail().length]).toEqual([[{ kind: 'post', id: '1', commentId: 5 }], 2])
  await inTurn(
    ...Array.from(
      { length: 20 },
      (_, n): Move =>
        (ui) =>
          ui.openMoment('post', n + 2),
    ),
  )
  // Posts 1 to 20 fill the trail. Opening 21 drops posts 1 and 2, which leaves the 19 posts from 3
  // to 21.
  expect(ui.momentsTrail.map(({ id }) => Number(id))).toEqual(Array.from({ length: 19 }, (_, n) => n + 3))
})

test('a resident preview opens only in the city view; a reset clears remembered tabs and positions', async () => {
  const { ui, inTurn } = await openGame()
  // The game starts on the recap, so the preview is refused with `false`, not with an error.
  expect(ui.openScenePeekForRole('bo', { x: 1, y: 2 })).toBe(false)
  await inTurn(dock('fishtank'), (ui) => ui.openScenePeekForRole('bo', { x: 1, y: 2 }))
  expect(ui.peek.roleId).toBe('bo')
  ui.rememberLogReaderPosition(40, false, [])
  ui.rememberRoleTab('bo', 'rels')
  ui.rememberRoleScrollTop('bo', 9)
  await inTurn((ui) => ui.openLogJump({ day_number: 2 }))
  // The jump to the log has closed the preview in the city view.
  expect([ui.peek.roleId, ui.pendingLogJump?.day_number]).toEqual([null, 2])
  await inTurn(dock('role'))
  // Leaving the log drops the pending jump, but the reading position and the resident's tab are
  // kept for the next visit.
  expect([ui.pendingLogJump, ui.logReaderPosition?.scrollTop, ui.roleTabFor('bo')]).toEqual([null, 40, 'rels'])
  ui.reset()
  // After a reset, an unknown tab reads as null and an unknown scroll position as 0.
  expect([ui.activeSurface, ui.logReaderPosition, ui.roleTabFor('bo'), ui.roleScrollTopFor('bo')]).toEqual([
    'recap',
    null,
    null,
    0,
  ])
})

test('the city view is hidden behind the map or a detail page on phones, but visible in wide windows', async () => {
  const { ui, router, inTurn, trail } = await openGame('&surface=fishtank')
  const inView: boolean[] = []
  // Used as a move between the others, so that it reads the value only after the previous one has
  // settled.
  const look = () => inView.push(ui.shouldShowFishtank)
  await inTurn(
    look,
    (ui) => ui.openMap(),
    look,
    (ui) => ui.openMarket('recap'),
    look,
    dock('log'),
  )
  expect([inView, ui.liveHudMode]).toEqual([[true, false, false], 'compact'])
  isWide.value = true
  await inTurn(() => router.replace(`${GAME}&surface=fishtank`))
  // In a wide window the city view is visible without being a surface of its own, so the store
  // removes `surface=fishtank` from the address.
  expect([ui.shouldShowFishtank, ui.liveHudMode, trail()]).toEqual([true, 'full', ['']])
})
