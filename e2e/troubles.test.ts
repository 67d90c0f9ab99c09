import { expect, test } from 'vitest'
import { openClient, startServer } from './client'
import { troublesOf, watchPresses } from './troubles'

const server = await startServer()

test('the page monitor reports errors and failed requests, but not those that the page aborted', async () => {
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

test('the page monitor reports a data-changing request that was sent without a click or key press', async () => {
  const client = await openClient('about:blank')
  const page = await client.page.context().newPage()
  const troubles: string[] = []
  await watchPresses(page, troubles)
  await page.goto(`${server.origin}/assets/maps/garden/layers.json`)
  await page.evaluate(async () => {
    const send = (path: string) => fetch(path, { method: 'POST' })
    await send('/api/auth/refresh')
    await send('/api/game/report?early')
    document.body.click()
    await send('/api/game/report')
  })
  expect(troubles).toEqual(['sent without a press: POST /api/game/report'])
})
