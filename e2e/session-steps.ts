/** Steps that the tests of start, session, entry and phone app share. */
import type { Page } from 'playwright-core'
import { PASSWORD } from './entry-player'

export const bootText = async (page: Page) => (await page.locator('.app-boot__mark').innerText()).replace(/\n+/g, ' / ')

export const firstScreenShown = (page: Page) => page.locator('.app-boot').waitFor({ state: 'detached' })

export const lobbyShown = (page: Page) => page.getByText('Willow Quay').first().waitFor()

export const addressOf = (page: Page) => decodeURIComponent(page.url().replace(/^https?:\/\/[^/]+/, ''))

export async function signIn(page: Page, email: string) {
  await page.getByLabel('Email').fill(email)
  await page.locator('input[type=password]').fill(PASSWORD)
  await page.locator('button[type=submit]').click()
}

/** Collects the statuses of the backend's answers to these pages from now on, such as "401 /auth/me". */
export function answersTo(...pages: Page[]): string[] {
  const answers: string[] = []
  for (const page of pages) {
    page.on('response', (answer) => {
      const [, path] = /^\/api(\/.*)/.exec(new URL(answer.url()).pathname) ?? []
      if (path) answers.push(`${answer.status()} ${path}`)
    })
  }
  return answers
}

/** Lets the backend carry out the requests to `path`, but drops its answers. */
export async function loseAnswers(page: Page, path: string): Promise<void> {
  await page.route(`**/api${path}`, async (route) => {
    await route.fetch()
    await route.abort()
  })
}
