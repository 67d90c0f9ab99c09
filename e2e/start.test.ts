import { expect, test } from 'vitest'
import { openClient, startServer } from './client'

const server = await startServer()

test.each(['phone', 'wide'] as const)('the page starts (%s)', async (size) => {
  const { page, shot } = await openClient(server.origin, size)
  await page.waitForSelector('#app[data-started]')
  expect(await page.title()).toBe('Dalmora')
  await shot(`start-${size}`)
})
