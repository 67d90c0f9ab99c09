/** The almanac, the guides and the release notes. */
import { expect, test } from 'vitest'
import { wikiEntryIds } from '@/game/city/wiki/wiki-entries'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { leaveOutScene } from './game-player'
import { newcomer, shownScreen, viewIn } from './game-screen'

const server = await startServer()

test.each([
  ['phone', 'en', 'Fishing', 'You are a bystander', 14],
  ['wide', 'zh', '钓鱼', '你是旁观者', 16],
] as const)(
  'on a %s screen in %s, the almanac, the guides and the release notes can be read',
  async (size, locale, fishing, first, notes) => {
    const { page, address, shot } = await newcomer(server, size, locale)
    await leaveOutScene(page.context())
    const fetched: string[] = []
    page.on('request', (request) => fetched.push(request.url()))
    const column = page.locator('.game-main')
    async function look(name: string) {
      await shot(`wiki-${name}-${size}-${locale}`)
      expect([...(await findViolations(page)), ...(await findCutOff(page))], name).toEqual([])
    }

    await page.goto(`${address}&surface=wiki`)
    await column.getByRole('button', { name: fishing }).first().waitFor()
    await look('index')
    await column.getByRole('button', { name: fishing }).first().press('Enter')
    await column.locator('article li').first().waitFor()
    await look('guide')
    await page.goBack()

    const rows = column.locator('[data-screen-id="surface.wiki"] .px-list-item')
    const firstRow = (await rows.count()) - wikiEntryIds.length
    expect(await rows.nth(firstRow).textContent()).toContain(first)
    expect(await column.textContent()).not.toContain('wiki.')
    expect(fetched.join()).not.toMatch(/WikiEntry-|StylingCatalog-/) // the articles' code loads with the first article
    for (const id of ['contact', 'barbershop'] as const) {
      await rows.nth(firstRow + wikiEntryIds.indexOf(id)).press('Enter')
      const article = column.locator('[data-screen-id="detail.wiki-entry"]')
      await article.locator('.px-fact-list').waitFor()
      expect(viewIn(page.url())).toContain(id)
      expect(await article.textContent(), id).not.toMatch(/\{\w+\}|wiki\.|undefined/)
      const isWhole = await article
        .locator('.px-hero__title')
        .evaluate((title) => title.scrollWidth <= title.clientWidth)
      expect(isWhole, id).toBe(true)
      if (id === 'barbershop') await article.locator('canvas').first().waitFor()
      await look(id)
      await page.goBack()
    }

    await page.clock.setSystemTime('2026-11-14T12:00:00')
    await page.goto(`${address}&surface=wiki&detail=changelog`)
    const listed = column.locator('[data-screen-id="detail.changelog"] .px-list-item')
    await listed.first().waitFor()
    expect(await listed.count()).toBe(notes) // without the two that are for the Chinese deployment
    await look('notes')
    await listed.nth(1).press('Enter')
    await expect.poll(() => shownScreen(page)).toBe('detail.changelog-entry')
    await column.locator('article li').first().waitFor()
    await look('note')
    expect(await page.evaluate(() => localStorage.getItem('changelog_seen_v1'))).toContain('mobile-apps')
  },
)
