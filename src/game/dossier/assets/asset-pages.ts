/** The detail pages of the assets surface, except for the furniture page, which the game screen shows. */
import type { AssetDetail } from '@/game/navigation/pages-and-tabs'

interface AssetPage {
  screenId: string
  title?: string // a text key; the page of a shop or stock shows its name instead
  depth: number
}

const PAGES: Partial<Record<AssetDetail['kind'], AssetPage>> = {
  holdings: { screenId: 'assets.holdings', title: 'phone.stock.tab_portfolio', depth: 1 },
  holding: { screenId: 'assets.holding-detail', title: 'phone.stock.tab_portfolio', depth: 2 },
  debt: { screenId: 'assets.debt-detail', title: 'dossier.role.section_debt_detail', depth: 1 },
  business: { screenId: 'assets.business-detail', depth: 1 },
  album: { screenId: 'assets.album-detail', title: 'phone.gacha.album', depth: 1 },
  fishing_log: { screenId: 'assets.fishing-log-detail', title: 'dossier.role.section_fishing_log', depth: 1 },
  recipes: { screenId: 'assets.recipes-detail', title: 'phone.restaurant.signature_title', depth: 1 },
  drinks: { screenId: 'assets.drinks-detail', title: 'assets.collection.drinks_title', depth: 1 },
  songs: { screenId: 'assets.songs-detail', title: 'phone.singer.songs', depth: 1 },
}
const DASHBOARD: AssetPage = { screenId: 'surface.assets', depth: 0 }

export const ASSET_SCREEN_IDS = [DASHBOARD, ...Object.values(PAGES)].map(({ screenId }) => screenId)

export function assetPage(detail: AssetDetail | null): AssetPage {
  if (!detail) return DASHBOARD
  const page = Object.hasOwn(PAGES, detail.kind) && PAGES[detail.kind]
  if (!page) throw new Error(`未知资产下钻: ${detail.kind}`)
  return page
}
