/** Measures how long a further page of Moments takes after few and after many posts, and how many photos are held. */
import type { Page } from 'playwright-core'
import type { MomentPost } from '@/app/api/moments'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { leaveOutScene } from './game-player'
import { countHeldPhotos } from './held-photos'

const PAGE = 20
const ROUNDS = 12

/**
 * The id alone decides how a post looks, so every run gets the same posts. Post 9999 is by author
 * 3, has a photo (9999 % 3 is 0) and repeats its sentence four times (9999 % 4 is 3).
 */
function post(id: number): MomentPost {
  const author = { role_id: `author-${id % 12}`, name: `Author ${id % 12}`, gender: 'female', appearance: null }
  const created_at = '0001-01-02T09:00:00'
  const comments = [{ id, author, reply_to: null, content: 'So true.', created_at }]
  const photo = id % 3 ? null : { place_name: 'Pocket Park' }
  const content = 'Went out for five minutes of air. '.repeat(1 + (id % 4))
  return { id, author, content, created_at, photo, like_count: 2, comment_count: 1, comments }
}

async function openFeed({ newcomer }: BenchClient, held: number) {
  const { page, address } = await newcomer()
  await leaveOutScene(page.context())
  const photosHeld = await countHeldPhotos(page)
  await page.route(/\/api\/game\/moments\/\d+\/photo/, (route) => route.fulfill({ path: '.drawn/views/park-0.png' }))
  await page.route(/\/api\/game\/moments\?/, (route) => {
    // The first request has no `before` and gets all `held` posts at once. With 500, these are
    // 9999 down to 9500, so the next request asks for posts before 9500 and gets the 20 from 9499
    // to 9480.
    const before = Number(new URL(route.request().url()).searchParams.get('before') ?? 10_000)
    const posts = Array.from({ length: before === 10_000 ? held : PAGE }, (_, index) => post(before - 1 - index))
    return route.fulfill({ json: { posts, next_before: posts.at(-1)?.id, latest_id: 9999 } })
  })
  await page.goto(`${address}&surface=phone&phone=moments`)
  return { page, photosHeld }
}

/** Counts the photos in memory, with the app open and closed. A third of the posts have a photo. */
async function weighPhotos(client: BenchClient): Promise<Figure[]> {
  // Of the posts 9999 to 9500, 167 have a photo, so a page that loads them all goes far beyond the
  // limit.
  const { page, photosHeld } = await openFeed(client, 500)
  await page.locator('.post img').first().waitFor()
  await page.waitForTimeout(500) // time in which too many photos would load
  const atTop = await photosHeld()
  await page.locator('.surface-header button').first().click()
  await page.locator('.launcher').waitFor()
  const afterwards = await photosHeld()
  await page.close()
  return [
    { name: 'moments: photos loaded at the top of 500 posts', value: atTop, unit: 'photos', limit: 4 },
    { name: 'moments: photos held after leaving the app', value: afterwards, unit: 'photos', limit: 0 },
  ]
}

/** ms of the page’s own work, as Chromium counts it, from the press to the frame that shows the posts. */
async function addPage(page: Page, held: number): Promise<number> {
  const more = page.locator('.px-load-more')
  const count = (posts: number) =>
    page.waitForFunction((wanted) => document.querySelectorAll('.post').length === wanted, posts)
  // Waits for a frame and then 150 ms more, so that work which the change puts off is over before
  // the counter is read.
  const settle = () => page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 150))))
  await count(held)
  await more.scrollIntoViewIfNeeded()
  await settle()

  const session = await page.context().newCDPSession(page)
  // Counts the time that the thread really computes. The waits in `settle` and `count` therefore
  // add next to nothing to the result.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  const busy = async () =>
    (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')!.value
  const before = await busy()
  // Clicks from inside the page, because a click by Playwright would first scroll and check the
  // button, and that work would be counted too.
  await page.evaluate(() => document.querySelector<HTMLElement>('.px-load-more')?.click())
  await count(held + PAGE)
  await settle()
  const spent = (await busy()) - before
  // The return to the first page comes after the last reading, so it isn't measured. The next
  // round waits for it, as `count(held)` needs the exact number of posts.
  await session.detach()
  // back to the first page
  await page.evaluate(() => document.querySelector<HTMLElement>('.tail .moment-link')?.click())
  // Chromium reports seconds: 0.012 becomes 12 ms.
  return spent * 1000
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const photos = await weighPhotos(client)
    const [few, many] = [(await openFeed(client, 20)).page, (await openFeed(client, 500)).page]
    const times: [number[], number[]] = [[], []]
    // The two feeds take turns, so a slow spell of the machine affects both and hardly changes
    // their ratio.
    for (let round = 0; round < ROUNDS; round++) {
      times[0].push(await addPage(few, 20))
      times[1].push(await addPage(many, 500))
    }
    const [short, long] = [fasterHalf(times[0]), fasterHalf(times[1])]
    return [
      {
        name: 'moments: adding a page to 500 posts, against 20',
        value: long,
        unit: 'ms',
        ratio: long / short,
        limit: 1.5,
      },
      ...photos,
    ]
  })
