import { expect, test, vi } from 'vitest'
import { FakeBackend } from '@/app/testing/fake-backend'
import { repeatFailedLoads } from '@/game/core/stores/failed-loads'
import { useShopAccess } from './shop-access'

test("the shop is hidden until the user's profile has loaded; a failed load is retried after a reconnect", async () => {
  const backend = new FakeBackend()
  const { shopVisible, loadShopAccess } = useShopAccess()
  async function visibleTo(user: string, status: number) {
    localStorage.setItem('user_id', user)
    const loads = [loadShopAccess(), loadShopAccess()]
    const meanwhile = shopVisible.value
    await backend.answer('/auth/me', status, { user_id: Number(user), locale: 'en', shop_enabled: true })
    await Promise.all(loads)
    return [meanwhile, shopVisible.value]
  }
  expect(await visibleTo('1', 200)).toEqual([null, true])
  expect(await visibleTo('2', 503)).toEqual([null, null])
  repeatFailedLoads()
  await backend.answer('/auth/me', 200, { user_id: 2, locale: 'en', shop_enabled: true })
  await vi.waitFor(() => expect(shopVisible.value).toBe(true))
  expect(backend.requests).toHaveLength(3)
})
