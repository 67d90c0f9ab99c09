/** Every screen that players see. Screens of the operators' console are not among them. */
import { phoneAppScreens } from './phone-screens'
import { defineScreen, type ScreenContract, type ScreenEntry } from './screen-contract'

/**
 * What a group of screens has in common. The two picked fields are required here because `Row`
 * leaves them optional; together the types make sure that a merged entry has both.
 */
type Shared = Partial<ScreenEntry> & Pick<ScreenEntry, 'navigationOwner' | 'scrollOwner'>
/**
 * The least a row must state: its id, label and pattern. Any other field is optional and, if
 * present, takes the place of the group's value.
 */
type Row = Pick<ScreenEntry, 'id' | 'label' | 'pattern'> & Partial<ScreenEntry>

/**
 * Spreads the row after the shared fields, so the row wins. `flow.create-world` replaces the shell
 * `standalone` with `flow`, but keeps the area 'entering the game' and the navigation owner
 * `router`. Arrays are replaced, not joined: a row with its own `parents` loses the shared ones
 * and must repeat those it still needs. A field set explicitly to undefined would also hide the
 * shared value.
 */
const screens = (shared: Shared & Pick<ScreenEntry, 'area' | 'shell'>, rows: Row[]): ScreenContract[] =>
  rows.map((row) => defineScreen({ ...shared, ...row }))

/**
 * The surfaces from which `gate.community` and `entry.account` can be reached. The list is kept by
 * hand and not derived from `gameSurfaces`, so a surface added there does not become a parent of
 * those two by itself.
 */
const GAME_SURFACES = [
  'surface.recap',
  'surface.log',
  'surface.fishtank',
  'surface.role',
  'surface.backpack',
  'surface.phone',
  'surface.player',
]
/**
 * Parents of the five pages that the phone group in `detailScreens` builds with `map`. Four of
 * those pages are in the list themselves, so they can open one another and even another page of
 * their own kind. `phone.moments.photo` is not: it is reached from the others, but leads to none
 * of them. All five rows receive this same array, so it must not be changed in place.
 */
const MOMENTS_SCREENS = [
  'phone.moments',
  'phone.moments.post',
  'phone.moments.profile',
  'phone.moments.activity',
  'phone.moments.likes',
]
/**
 * `as const` keeps each pattern as the literal 'dashboard'. In a separate constant it would
 * otherwise widen to string, which does not happen to the segment lists written directly inside a
 * row.
 */
const BUSINESS_SEGMENTS = [
  { id: 'overview', pattern: 'dashboard' },
  { id: 'menu', pattern: 'dashboard' },
  { id: 'stock', pattern: 'dashboard' },
  { id: 'staff', pattern: 'dashboard' },
] as const

/**
 * Defaults for screens that the address selects. `flow.complete-signup` keeps the router as owner,
 * but names another element that scrolls.
 */
const byRouter: Shared = { navigationOwner: 'router', scrollOwner: 'the page body' }
/**
 * Defaults for the screens inside the game; the remaining groups below all start from it. A row
 * that sets `scrollMode` also names its own `scrollOwner`, since 'the surface body' would no
 * longer be the element that scrolls.
 */
const byStore: Shared = { navigationOwner: 'ui-store', scrollOwner: 'the surface body' }

/**
 * Screens around the game rather than in it. Only four rows keep the group's shell `standalone`;
 * the others are flows, apart from `entry.world-roles`. That one is a `drilldown`, whose default
 * chrome is `persistent`, so it sets `chromeMode` to keep the game's top bar and dock away. The
 * parent `route:return-target` is not the id of a row in these lists, so code that follows parents
 * through `findScreen` must be ready for undefined.
 */
const entryScreens = screens({ ...byRouter, area: 'entering the game', shell: 'standalone' }, [
  { id: 'entry.guest', label: 'guest entry', pattern: 'browse', stateModel: 'collection' },
  { id: 'entry.login', label: 'log in or register', pattern: 'form', stateModel: 'form' },
  {
    id: 'flow.complete-signup',
    label: 'complete registration',
    area: 'account',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    scrollOwner: 'the password setting',
    parents: ['entry.login'],
  },
  {
    id: 'flow.forgot-password',
    label: 'password recovery',
    area: 'account',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    parents: ['entry.login'],
  },
  { id: 'entry.ai-data-use', label: 'AI data use', shell: 'flow', pattern: 'form', parents: ['route:return-target'] },
  { id: 'entry.welcome', label: 'notes for new users', shell: 'flow', pattern: 'article', parents: ['entry.login'] },
  {
    id: 'entry.worlds',
    label: 'world lobby',
    pattern: 'browse',
    stateModel: 'collection',
    parents: ['entry.login', 'entry.welcome'],
  },
  {
    id: 'entry.world-roles',
    label: 'roles of one world',
    shell: 'drilldown',
    chromeMode: 'standalone',
    pattern: 'browse',
    stateModel: 'collection',
    parents: ['entry.worlds'],
  },
  {
    id: 'flow.create-world',
    label: 'create a world',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    parents: ['entry.worlds'],
  },
  {
    id: 'flow.create-role',
    label: 'create a role',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    parents: ['entry.worlds', 'entry.world-roles'],
  },
  {
    id: 'gate.community',
    label: "players' group entry",
    shell: 'flow',
    pattern: 'detail',
    parents: ['entry.world-roles', 'flow.create-role', ...GAME_SURFACES],
  },
  {
    id: 'gate.survey',
    label: 'stage survey',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    parents: ['route:return-target'],
  },
  {
    id: 'entry.account',
    label: 'account',
    pattern: 'detail',
    stateModel: 'resource',
    parents: ['entry.worlds', ...GAME_SURFACES],
  },
  {
    id: 'gate.account-delete',
    label: 'delete the account',
    shell: 'flow',
    pattern: 'form',
    stateModel: 'form',
    parents: ['entry.worlds', 'entry.account'],
  },
])

/**
 * The rows have no `parents`, in keeping with the `primary` shell, whose surfaces are switched
 * among each other and have no back control. In a segmented screen the outer pattern does not bind
 * the segments: `surface.role` is a `dashboard`, yet its `memories` segment is a `timeline` and
 * its `rels` segment a `browse`. The scroll settings appear only where a surface departs from the
 * group, as in the live scene, where nothing scrolls.
 */
const gameSurfaces = screens({ ...byStore, area: 'main game interface', shell: 'primary' }, [
  { id: 'surface.recap', label: 'recap', pattern: 'dashboard', stateModel: 'resource' },
  {
    id: 'surface.log',
    label: "timeline of the resident's story",
    pattern: 'timeline',
    stateModel: 'collection',
    scrollMode: 'nested',
    scrollOwner: 'the log flow',
    modifiers: ['paginated'],
  },
  {
    id: 'surface.fishtank',
    label: 'live scene',
    pattern: 'scene',
    scrollMode: 'none',
    scrollOwner: 'nothing scrolls',
  },
  {
    id: 'surface.role',
    label: 'role dossier',
    pattern: 'dashboard',
    stateModel: 'resource',
    modifiers: ['segmented'],
    segments: [
      { id: 'basic', pattern: 'dashboard' },
      { id: 'personality', pattern: 'dashboard' },
      { id: 'memories', pattern: 'timeline' },
      { id: 'self', pattern: 'article' },
      { id: 'changes', pattern: 'timeline' },
      { id: 'rels', pattern: 'browse' },
    ],
  },
  {
    id: 'surface.assets',
    label: 'assets',
    pattern: 'dashboard',
    stateModel: 'resource',
    modifiers: ['segmented'],
    segments: [
      { id: 'money', pattern: 'dashboard' },
      { id: 'business', pattern: 'dashboard' },
      { id: 'home', pattern: 'detail' },
      { id: 'farm', pattern: 'dashboard' },
      { id: 'collection', pattern: 'dashboard' },
    ],
  },
  { id: 'surface.backpack', label: 'backpack', pattern: 'browse', modifiers: ['filtered'] },
  { id: 'surface.phone', label: 'phone home', pattern: 'launcher' },
  {
    id: 'surface.player',
    label: 'player operations',
    pattern: 'conversation',
    scrollMode: 'nested',
    scrollOwner: 'the messages',
    modifiers: ['paginated'],
  },
])

/**
 * Six rows inherit `surface.player` as their parent; the five with their own `parents` lie deeper.
 * From `player.wallet.checkout` the way up leads to `player.wallet.shop` or straight to
 * `player.wallet`, and from there to `surface.player`. The hierarchy comes from `parents` and not
 * from the dots in the ids: `player.shop-item` belongs under `player.shop` although its id does
 * not extend that one with a dot.
 */
const playerScreens = screens(
  { ...byStore, area: 'player interaction', shell: 'drilldown', parents: ['surface.player'] },
  [
    {
      id: 'player.outfit',
      label: 'outfit suggestion',
      pattern: 'form',
      stateModel: 'form',
      scrollMode: 'nested',
      scrollOwner: "the form's fields",
    },
    {
      id: 'player.note',
      label: 'sticky note',
      pattern: 'form',
      stateModel: 'form',
      scrollMode: 'nested',
      scrollOwner: "the form's fields",
    },
    { id: 'player.gesture', label: 'a gesture of closeness', pattern: 'detail', stateModel: 'form' },
    {
      id: 'player.call',
      label: 'player call',
      pattern: 'conversation',
      stateModel: 'resource',
      scrollMode: 'nested',
      scrollOwner: 'the current call',
    },
    {
      id: 'player.wallet',
      label: 'player wallet',
      pattern: 'form',
      stateModel: 'resource',
      modifiers: ['segmented', 'filtered', 'paginated'],
      segments: [
        { id: 'transfer', pattern: 'form' },
        { id: 'food', pattern: 'browse' },
        { id: 'snacks', pattern: 'form' },
        { id: 'medicine', pattern: 'form' },
        { id: 'history', pattern: 'browse' },
      ],
    },
    { id: 'player.shop', label: 'shop', pattern: 'browse', stateModel: 'collection' },
    {
      id: 'player.shop-item',
      label: 'shop item',
      pattern: 'detail',
      stateModel: 'resource',
      parents: ['player.shop'],
    },
    {
      id: 'player.shop-orders',
      label: 'my orders',
      pattern: 'browse',
      stateModel: 'collection',
      parents: ['player.shop'],
    },
    {
      id: 'player.energy-entries',
      label: 'energy records',
      pattern: 'browse',
      stateModel: 'collection',
      modifiers: ['paginated'],
      parents: ['player.shop'],
    },
    {
      id: 'player.wallet.shop',
      label: 'shop to treat the resident from',
      pattern: 'browse',
      stateModel: 'collection',
      modifiers: ['paginated'],
      parents: ['player.wallet'],
    },
    {
      id: 'player.wallet.checkout',
      label: 'confirm the treat',
      pattern: 'form',
      stateModel: 'form',
      scrollMode: 'nested',
      scrollOwner: "the order form's fields",
      parents: ['player.wallet', 'player.wallet.shop'],
    },
  ],
)

/**
 * The group shares no `parents`, so a new drill-down row has to name its own. Each present row
 * also sets its `area`; one without it would land in 'city knowledge'. The parent links are not a
 * tree: `detail.wiki-entry` is its own parent, since one entry can open another, and
 * `detail.market-merchant` and `detail.market-item` are parents of each other. Code that climbs
 * from parent to parent must remember which screens it has visited, or it may never end.
 */
const cityScreens = screens({ ...byStore, area: 'city knowledge', shell: 'drilldown' }, [
  {
    id: 'detail.guide',
    label: 'gameplay guide',
    area: 'log',
    pattern: 'article',
    parents: ['surface.log', 'surface.wiki'],
  },
  {
    id: 'surface.wiki',
    label: 'encyclopedia index',
    area: 'encyclopedia',
    shell: 'primary',
    pattern: 'dashboard',
  },
  {
    id: 'detail.wiki-entry',
    label: 'encyclopedia entry',
    area: 'encyclopedia',
    pattern: 'detail',
    parents: ['game:any-surface', 'detail.wiki-entry'],
  },
  {
    id: 'detail.market',
    label: "the city's market quotes",
    area: 'recap',
    pattern: 'browse',
    stateModel: 'collection',
    modifiers: ['segmented', 'filtered'],
    segments: [
      { id: 'items', pattern: 'browse' },
      { id: 'merchants', pattern: 'browse' },
    ],
    parents: ['surface.recap'],
  },
  {
    id: 'detail.market-merchant',
    label: "a merchant's shelf",
    area: 'recap',
    pattern: 'detail',
    stateModel: 'resource',
    parents: ['detail.market', 'detail.market-item'],
  },
  {
    id: 'detail.market-item',
    label: 'quotes of one kind of goods',
    area: 'recap',
    pattern: 'detail',
    stateModel: 'resource',
    parents: ['surface.recap', 'detail.market', 'detail.market-merchant'],
  },
  {
    id: 'detail.changelog',
    label: 'changelog',
    area: 'main game interface',
    pattern: 'timeline',
    parents: ['game:any-surface'],
  },
  {
    id: 'detail.changelog-entry',
    label: 'changelog entry',
    area: 'main game interface',
    pattern: 'article',
    parents: ['detail.changelog'],
  },
  {
    id: 'role.other-profile',
    label: "another role's dossier",
    area: 'role dossier',
    pattern: 'dashboard',
    stateModel: 'resource',
    modifiers: ['segmented'],
    segments: [
      { id: 'basic', pattern: 'dashboard' },
      { id: 'rels', pattern: 'browse' },
    ],
    parents: ['surface.fishtank', 'surface.role', 'map.place-detail'],
  },
  { id: 'map.city', label: 'city map', area: 'map', pattern: 'browse', parents: ['game:any-surface'] },
  {
    id: 'map.place',
    label: "list of the map's places",
    area: 'map',
    pattern: 'browse',
    modifiers: ['filtered'],
    parents: ['map.city'],
  },
  { id: 'map.place-detail', label: 'place detail', area: 'map', pattern: 'detail', parents: ['map.place'] },
])

/**
 * Four groups, each with its own area, flattened into one list. The first two share a parent,
 * which a row's own list replaces: `role.skill-detail` hangs under `role.skills-detail` alone,
 * while `assets.fishing-log-detail` repeats `surface.assets` to remain reachable from there as
 * well as from a skill. In the phone group, the five rows built with `map` differ only in id and
 * label; the return type `Row` has their common fields checked like those of the rows written out.
 */
const detailScreens = [
  ...screens({ ...byStore, area: 'role dossier', shell: 'drilldown', parents: ['surface.role'] }, [
    { id: 'role.attributes-detail', label: 'attribute bonuses', pattern: 'detail' },
    { id: 'role.work-detail', label: 'career', pattern: 'dashboard' },
    { id: 'role.skills-detail', label: 'skills and experience', pattern: 'browse' },
    { id: 'role.skill-detail', label: 'one skill', pattern: 'detail', parents: ['role.skills-detail'] },
  ]),
  ...screens({ ...byStore, area: 'assets', shell: 'drilldown', parents: ['surface.assets'] }, [
    { id: 'assets.holdings', label: 'stock holdings', pattern: 'dashboard' },
    {
      id: 'assets.holding-detail',
      label: 'one stock',
      pattern: 'detail',
      stateModel: 'resource',
      parents: ['assets.holdings'],
    },
    { id: 'assets.debt-detail', label: 'debt details', pattern: 'detail' },
    {
      id: 'assets.business-detail',
      label: 'business console',
      pattern: 'dashboard',
      stateModel: 'resource',
      modifiers: ['segmented'],
      segments: BUSINESS_SEGMENTS,
    },
    {
      id: 'assets.furniture-layout',
      label: 'arrange the furniture',
      shell: 'flow',
      pattern: 'scene',
      stateModel: 'resource',
      scrollMode: 'nested',
      scrollOwner: 'the furniture tools; the canvas does not scroll',
    },
    { id: 'assets.album-detail', label: 'card album', pattern: 'browse' },
    {
      id: 'assets.fishing-log-detail',
      label: 'fishing log',
      pattern: 'browse',
      parents: ['surface.assets', 'role.skill-detail'],
    },
    {
      id: 'assets.songs-detail',
      label: 'songs the resident wrote',
      pattern: 'browse',
      stateModel: 'resource',
      modifiers: ['filtered'],
      parents: ['surface.assets', 'role.skill-detail'],
    },
    { id: 'assets.drinks-detail', label: 'drink recipes', pattern: 'browse', stateModel: 'resource' },
    {
      id: 'assets.recipes-detail',
      label: 'recipes the resident created',
      pattern: 'browse',
      stateModel: 'resource',
      modifiers: ['filtered'],
      parents: ['surface.assets', 'role.skill-detail'],
    },
  ]),
  ...screens({ ...byStore, area: 'backpack', shell: 'drilldown' }, [
    {
      id: 'backpack.item-detail',
      label: 'item detail',
      pattern: 'detail',
      stateModel: 'resource',
      parents: ['surface.backpack'],
    },
  ]),
  ...screens({ ...byStore, area: 'phone', shell: 'drilldown' }, [
    {
      id: 'phone.comms.thread',
      label: 'SMS thread',
      pattern: 'conversation',
      stateModel: 'collection',
      scrollMode: 'nested',
      scrollOwner: 'the messages',
      modifiers: ['paginated'],
      parents: ['phone.comms'],
    },
    ...[
      { id: 'phone.moments.post', label: 'post detail' },
      { id: 'phone.moments.profile', label: 'public profile' },
      { id: 'phone.moments.likes', label: 'who liked a post' },
      { id: 'phone.moments.activity', label: 'interactions' },
      { id: 'phone.moments.photo', label: 'photo' },
    ].map((row): Row => ({
      ...row,
      pattern: 'browse',
      stateModel: 'collection',
      modifiers: ['paginated'],
      parents: MOMENTS_SCREENS,
    })),
    {
      id: 'phone.jobs.detail',
      label: 'job ad detail',
      pattern: 'detail',
      stateModel: 'resource',
      parents: ['phone.jobs'],
    },
    {
      id: 'phone.delivery.shop',
      label: 'delivery shop',
      pattern: 'browse',
      stateModel: 'resource',
      parents: ['phone.delivery'],
    },
    {
      id: 'phone.stocks.detail',
      label: 'stock detail',
      pattern: 'detail',
      stateModel: 'resource',
      parents: ['phone.stocks'],
    },
  ]),
]

/**
 * Built once, when the module loads, so `phoneAppScreens()` runs at that moment and whatever it
 * uses must be ready by then. The freeze covers the array only: no screen can be added, removed or
 * reordered afterwards, but it does not by itself protect the contracts inside.
 */
export const SCREEN_REGISTRY: readonly ScreenContract[] = Object.freeze([
  ...entryScreens,
  ...gameSurfaces,
  ...playerScreens,
  ...cityScreens,
  ...phoneAppScreens(),
  ...detailScreens,
])

/**
 * Compares whole ids, case included, and returns undefined for an unknown one, so callers have to
 * handle that case. Should two screens have the same id, the one earlier in `SCREEN_REGISTRY` wins
 * and the other cannot be found this way.
 */
export const findScreen = (id: string): ScreenContract | undefined => SCREEN_REGISTRY.find((screen) => screen.id === id)
