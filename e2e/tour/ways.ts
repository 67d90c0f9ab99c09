/** How a player gets to each screen of the game. */
import { type Press, says, tab } from './page-actions'

export interface Way {
  from: string // a screen of `WAYS`; '' stands for the bars that every surface has
  press: Press[]
}

const way = (from: string, ...press: Press[]): Way => ({ from, press })
const opens = (id: string) => `[data-opens="${id}"]`
const dock = (place: number) => `.dock > :nth-child(${place})`
const menu = (key: string): Press[] => ['.more', says(key)]

const ROW = '.px-list-item'

/**
 * Each line is a screen of the registry, from where it is reached, and what is pressed there. The part behind a "+" is
 * something on that screen that has no entry of its own: a tab, or a layer that opens over it.
 * A new screen needs one line here. If it sends requests when it opens, also add it to `ASKING` (`hostile-game.ts`).
 */
export const WAYS: Record<string, Way> = {
  'surface.recap': way('', tab('recap')),
  'surface.recap+leave': way('surface.recap', ...menu('chrome.topbar.back_to_role_select')),
  'detail.market': way('surface.recap', '.card', tab('items')),
  'detail.market-item': way('detail.market', ROW),
  'detail.market+merchants': way('detail.market', tab('merchants')),
  'detail.market-merchant': way('detail.market+merchants', ROW),

  'surface.log': way('', tab('log')),
  'detail.guide': way('surface.log', '.guide'),

  'surface.wiki': way('', ...menu('chrome.topbar.open_wiki')),
  'detail.wiki-entry': way('surface.wiki', says('wiki.entries.contact.title')),
  'detail.wiki-entry+catalogue': way('surface.wiki', says('wiki.entries.barbershop.blurb')),

  'map.city': way('', '.top-bar__map'),
  'map.place': way('map.city', '.pin'),
  'map.place-detail': way('map.place', ROW),

  'surface.role': way('', dock(1), tab('basic')),
  'role.attributes-detail': way('surface.role', says('dossier.role.row_attributes')),
  'role.work-detail': way('surface.role', says('dossier.role.tab_work')),
  'role.skills-detail': way('surface.role', says('dossier.role.section_skills')),
  'role.skill-detail': way('role.skills-detail', ROW),
  'surface.role+personality': way('surface.role', tab('personality')),
  'surface.role+self': way('surface.role', tab('memories')),
  'surface.role+memories': way('surface.role+self', tab('daily')),
  'surface.role+changes': way('surface.role', tab('changes')),
  'surface.role+rels': way('surface.role', tab('rels')),
  'role.other-profile': way('surface.role+rels', ROW),
  'role.other-profile+report': way('role.other-profile', says('moderation.report.action')),
  'role.other-profile+block': way('role.other-profile', says('moderation.block.action')),
  'role.other-profile+rels': way('role.other-profile', tab('rels')),
  'surface.role+city': way('surface.role+rels', tab('city')),

  'surface.assets': way('', dock(2), tab('money')),
  'assets.holdings': way('surface.assets', says('phone.stock.tab_portfolio')),
  'assets.holding-detail': way('assets.holdings', ROW),
  'assets.debt-detail': way('surface.assets', says('dossier.role.section_debt_detail')),
  'surface.assets+business': way('surface.assets', tab('business')),
  'assets.business-detail': way('surface.assets+business', ROW),
  'assets.business-detail+menu': way('assets.business-detail', tab('menu')),
  'assets.business-detail+stock': way('assets.business-detail', tab('stock')),
  'assets.business-detail+staff': way('assets.business-detail', tab('staff')),
  'surface.assets+home': way('surface.assets', tab('home')),
  'assets.furniture-layout': way('surface.assets+home', '[data-screen-segment=home] .is-primary'),
  'surface.assets+farm': way('surface.assets', tab('farm')),
  'surface.assets+collection': way('surface.assets', tab('collection')),
  'assets.album-detail': way('surface.assets+collection', says('phone.gacha.album')),
  'assets.fishing-log-detail': way('surface.assets+collection', says('dossier.role.section_fishing_log')),
  'assets.recipes-detail': way('surface.assets+collection', says('phone.restaurant.signature_title')),
  'assets.songs-detail': way('surface.assets+collection', says('phone.singer.songs')),
  'assets.songs-detail+declutter': way('assets.songs-detail', says('chrome.player.declutter.start')),
  'assets.drinks-detail': way('surface.assets+collection', says('assets.collection.drinks_title')),

  'surface.backpack': way('', dock(3)),
  'backpack.item-detail': way('surface.backpack', ROW),

  'surface.phone': way('', dock(4)),
  'phone.comms': way('surface.phone', opens('comms')),
  'phone.comms.thread': way('phone.comms', ROW),
  'phone.comms+contacts': way('phone.comms', tab('contacts')),
  'phone.comms+unitGroup': way('phone.comms', tab('unitGroup')),
  'phone.comms+compoundGroup': way('phone.comms', tab('compoundGroup')),
  'phone.requests': way('surface.phone', opens('requests')),
  'phone.jobs': way('surface.phone', opens('jobs')),
  'phone.jobs.detail': way('phone.jobs', ROW),
  'phone.bank': way('surface.phone', opens('bank')),
  'phone.bank+debt': way('phone.bank', '.px-disclosure__trigger'),
  'phone.housing': way('surface.phone', opens('housing')),
  'phone.housing+market': way('phone.housing', tab('market')),
  'phone.delivery': way('surface.phone', opens('delivery')),
  'phone.delivery+shops': way('phone.delivery', tab('shops')),
  'phone.delivery.shop': way('phone.delivery+shops', ROW),
  'phone.delivery+orders': way('phone.delivery', tab('orders')),
  'phone.shopping': way('surface.phone', opens('shopping')),
  'phone.shopping+orders': way('phone.shopping', tab('orders')),
  'phone.stocks': way('surface.phone', opens('stocks')),
  'phone.stocks.detail': way('phone.stocks', ROW),
  'phone.stocks+market': way('phone.stocks', tab('market')),
  'phone.gacha': way('surface.phone', opens('gacha')),
  'phone.my_business': way('surface.phone', opens('my_business')),
  'phone.my_business+menu': way('phone.my_business', tab('menu')),
  'phone.my_business+stock': way('phone.my_business', tab('stock')),
  'phone.my_business+staff': way('phone.my_business', tab('staff')),
  'phone.singer': way('surface.phone', opens('singer')),
  'phone.martial': way('surface.phone', opens('martial')),
  'phone.martial+bracket': way('phone.martial', tab('bracket')),
  'phone.news': way('surface.phone', opens('news')),
  'phone.news+newspaper': way('phone.news', tab('newspaper')),
  'phone.news+article': way('phone.news+newspaper', '.px-disclosure__trigger'),
  'phone.news+campaigns': way('phone.news', tab('campaigns')),
  'phone.moments': way('surface.phone', opens('moments')),
  'phone.moments+report': way('phone.moments', '.post .more'),
  'phone.moments.post': way('phone.moments', '.comments > button'),
  'phone.moments.profile': way('phone.moments', '.name button'),
  'phone.moments.likes': way('phone.moments', '.is-liked'),
  'phone.moments.photo': way('phone.moments', says('phone.moments.enlarge')),
  'phone.moments.activity': way('phone.moments', says('phone.moments.activity')),

  'surface.player': way('', dock(5)),
  'player.gesture': way('surface.player', opens('gesture')),
  'player.outfit': way('surface.player', opens('outfit')),
  'player.call': way('surface.player', opens('call')),
  'player.note': way('surface.player', opens('note')),
  'player.shop': way('surface.player', opens('shop')),
  'player.shop+use': way('player.shop', says('shop.use')),
  'player.shop-item': way('player.shop', ROW),
  'player.shop-orders': way('player.shop', says('shop.orders_title')),
  'player.energy-entries': way('player.shop', '.energy'),
  'player.wallet': way('surface.player', opens('wallet')),
  'player.wallet+snacks': way('player.wallet', tab('snacks')),
  'player.wallet+medicine': way('player.wallet', tab('medicine')),
  'player.wallet+history': way('player.wallet', tab('history')),
  'player.wallet+food': way('player.wallet', tab('food')),
  'player.wallet.shop': way('player.wallet+food', tab('shops'), ROW),
  'player.wallet.checkout': way(
    'player.wallet.shop',
    '.px-list-group [aria-expanded]',
    says('chrome.wallet.choose_dish'),
  ),

  'surface.fishtank': way('', tab('fishtank')),

  'detail.changelog': way('', ...menu('chrome.topbar.open_changelog')),
  'detail.changelog-entry': way('detail.changelog', ROW),
}
