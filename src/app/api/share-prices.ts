import { apiClient } from '@/app/http/api-client'

export interface StockBar {
  price?: number
}

export const getMarketBars = (worldId: string, roleId: string, symbol: string) =>
  apiClient.get<{ bars: StockBar[] }>('/game/market/bars', { query: { world_id: worldId, role_id: roleId, symbol } })
