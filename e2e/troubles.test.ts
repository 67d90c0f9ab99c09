import { expect, test } from 'vitest'
import { openClient, startServer } from './client'
import { troublesOf } from './troubles'

const server = await startServer()

test('what goes wrong in a page is noticed, but not a request that the page gave up', async () => {
  const { page, expected } = await openClient(`${server.origin}/assets/maps/garden/layers.json`)
  expected.push(/./)
  const troubles = troublesOf(page)
  await page.route('**/cut', (route) => route.abort())
  await page.route('**/slow', () => {})
  server.city.controls.faults.requests.push({ path: '/config', status: 500 })
  await page.evaluate(async () => {
    await fetch('/slow', { signal: AbortSignal.timeout(50) }).catch(() => {})
    for (const path of ['/cut', '/gone.png', '/api/config']) await fetch(path).catch(() => {})
    console.error('said')
    setTimeout(() => JSON.parse('thrown'))
  })
  await expect
    .poll(() => troubles.filter((trouble) => !trouble.includes('favicon')))
    .toEqual([
      expect.stringMatching(/cut net::ERR_FAILED$/),
      expect.stringMatching(/gone.png has a status of 404$/),
      expect.stringMatching(/config has a status of 500$/),
      'console: said',
      expect.stringMatching(/^page error: .*thrown/),
    ])
})
