/*
 * Checks how `composeSheet` shares, orders, cancels, retries and releases compositions, against a
 * fake browser. A test usually tells the browser how to answer a name, then requests sheets and
 * looks at the files drawn on them or at the lists `asked` and `decoded`. Gates hold a download
 * back until the test opens them, which fixes the moment at which something else happens. Since
 * the compositor's maps outlive a test, they are emptied before each one.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { AssetMissingError, EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { loadAssetImage } from '../asset-images'
import { fakeBrowser, filesOn, gate, settle, until, type FakeBrowser } from '../testing/browser'
import { composeSheet, releaseAllSheets, releaseSheet, type ComposeInterest } from './sheet-compositor'

let browser: FakeBrowser
beforeEach(() => {
  browser = fakeBrowser()
  // Decoded layers are not freed by this, and a layer still in memory is not requested again.
  // Tests that count requests therefore need layer names of their own.
  releaseAllSheets()
})

/** A sheet of one layer, both called `name`. */
const compose = (name: string, requester?: ComposeInterest) =>
  composeSheet(name, { urls: [name], width: 64, height: 64 }, requester)

function requester(priority?: ComposeInterest['priority']) {
  // `isActive` reads the state at the time of the call, so a test can withdraw a request later by
  // setting `active` to false.
  const state = { active: true, priority, isActive: () => state.active }
  return state
}

test('all requests for a sheet share one composition, with its layers in order', async () => {
  const request = { urls: ['body', 'hair'], width: 96, height: 64 }
  const body = gate()
  browser.answer('body', body.opened) // the lowest layer arrives last
  const early = [composeSheet('ann', request), composeSheet('ann', request)]
  await settle()
  body.open()
  // The third request comes after the sheet is finished and gets it from memory, while the first
  // two share the running composition.
  const sheets = [...(await Promise.all(early)), await composeSheet('ann', request)]
  expect(new Set(sheets).size).toBe(1)
  expect([filesOn(sheets[0]!), sheets[0]?.width, browser.asked]).toEqual([['body', 'hair'], 96, ['body', 'hair']])
})

describe('order of compositions', () => {
  test('the queue composes two sheets at a time, playback first, and skips cancelled requests', async () => {
    const [first, second] = [gate(), gate()]
    browser.answer('slow-1', first.opened)
    browser.answer('slow-2', second.opened)
    const [gone, tired] = [requester(), requester('playback')]
    const slow = [compose('slow-1'), compose('slow-2')]
    const others = [compose('gone', gone), compose('early'), compose('late'), compose('joined')]
    // `joined` becomes urgent through its second requester. `late` does not, because the priority
    // of an inactive requester doesn't count, but its first requester keeps it wanted.
    others.push(compose('joined', requester('playback')), compose('late', tired))
    gone.active = tired.active = false
    await until(() => expect(browser.asked).toEqual(['slow-1', 'slow-2']))

    first.open()
    // `slow-2` still holds one of the two turns, so the others are composed one at a time and the
    // order of their requests is certain.
    expect((await Promise.all(others))[0]).toBeNull()
    expect(browser.asked.slice(2)).toEqual(['joined', 'early', 'late'])
    second.open()
    await Promise.all(slow)
  })

  test('a hidden page pauses compositions and frees their layers; a visible page resumes them', async () => {
    const download = gate()
    browser.answer('half-way', download.opened)
    const begun = compose('half-way')
    await until(() => expect(browser.asked).toEqual(['half-way']))
    browser.setHidden(true)
    const waiting = compose('waiting')
    download.open()
    // The layer finishes loading after the page was hidden, so it is freed instead of drawn, and
    // its composition queues again.
    await until(() => expect(browser.decoded).toMatchObject([{ closed: true }]))
    expect(browser.asked).toEqual(['half-way'])

    browser.setHidden(false)
    expect((await Promise.all([begun, waiting])).map(filesOn)).toEqual([['half-way'], ['waiting']])
  })
})

describe('a layer that does not load', () => {
  test('delays other sheets only briefly, and is requested again', async () => {
    for (const name of ['hung 1', 'hung 2']) browser.answer(name, gate().opened, 1)
    const hung = Promise.all(['hung 1', 'hung 2'].map((name) => compose(name)))
    const behind = compose('behind them')
    await until(() => expect(browser.asked).toHaveLength(2))
    // A turn ends after 1000 ms even if its download still hangs, which lets the third sheet
    // begin.
    browser.runOutOfTime(1000)
    expect(filesOn(await behind)).toEqual(['behind them'])
    browser.runOutOfTime()
    expect((await hung).map(filesOn)).toEqual([['hung 1'], ['hung 2']])
  })

  test('fails after three requests without a response', async () => {
    browser.answer('silent', gate().opened)
    const failure = compose('silent').catch((error: unknown) => error)
    for (const asked of [1, 2, 3]) {
      await until(() => expect(browser.asked).toHaveLength(asked))
      browser.runOutOfTime()
    }
    expect(await failure).toMatchObject({ kind: 'asset_download', message: 'load failed: silent' })
  })

  test('frees the other large layers of its sheet', async () => {
    browser.answer('large hat', 'offline')
    const request = { urls: ['large body', 'large hat'], width: 64, height: 64, largeLayers: true }
    await expect(composeSheet('farmer', request)).rejects.toThrow('large hat')
    // The body is decoded even though the hat fails, because `withLayers` waits for every layer to
    // settle before it throws. Without `largeLayers` the body would stay among the sixteen kept.
    await until(() => expect(browser.decoded).toMatchObject([{ url: 'large body', closed: true }]))
  })

  test.each(['offline', 'no picture'] as const)('is requested up to three times (failure: "%s")', async (trouble) => {
    browser.answer(trouble, trouble, 2)
    expect(filesOn(await compose(trouble))).toEqual([trouble])
    expect(browser.asked).toHaveLength(3)
  })

  test.each([
    ['missing', 1],
    ['offline', 3],
  ] as const)('is added to the finished sheet later if it is a hair layer (failure: "%s")', async (trouble, tries) => {
    // The folder in the hair's address is what allows it to follow later. `tries` is the number of
    // failures that use up one load: one for a missing file, three when offline.
    const [body, hair] = [`body of whom ${trouble}`, `/Hairstyles/${trouble} hair`]
    browser.answer(hair, trouble, tries)
    const sheet = await composeSheet(body, { urls: [body, hair], width: 64, height: 64 })
    expect(filesOn(sheet)).toEqual([body])
    await until(() => expect(filesOn(sheet)).toEqual([body, `${trouble} hair`]))
  })

  test.each([
    ['missing', 1, AssetMissingError, '素材不存在: once missing'],
    ['offline', 3, EnvironmentFailure, 'load failed: once offline'],
  ] as const)(
    'is reported with the error type for "%s", and can be requested again',
    async (trouble, tries, kind, message) => {
      const name = `once ${trouble}`
      browser.answer(name, trouble, tries)
      const failure = await compose(name).catch((error: unknown) => error)
      expect(failure).toBeInstanceOf(kind)
      expect(failure).toMatchObject({ message })
      // The failed composition and its layer have both been forgotten, so this request starts from
      // the beginning.
      expect(filesOn(await compose(name))).toEqual([name])
    },
  )
})

describe('cancelled requests', () => {
  test.each([
    ['a sheet is still composed if one of its two requests is cancelled', false, ['still wanted']],
    ['a sheet is not composed if both of its requests are cancelled', true, []],
  ])('%s', async (_, both, files) => {
    const name = files[0] ?? 'unwanted'
    const [download, ann, bo] = [gate(), requester(), requester()]
    browser.answer(name, download.opened)
    const sheets = Promise.all([compose(name, ann), compose(name, bo)])
    await until(() => expect(browser.asked).toEqual([name]))
    ann.active = false
    // The requests are withdrawn while the layer is loading, so the check just before the drawing
    // decides.
    bo.active = !both
    download.open()
    expect(filesOn((await sheets)[1])).toEqual(files)
  })

  test('a new request still gets the sheet if all others are cancelled at the same moment', async () => {
    let joined: ReturnType<typeof compose> | undefined
    const leaving = {
      isActive() {
        const hasLeft = browser.decoded.length > 0 // at the last check before the drawing
        // The new request joins a composition that is about to return null. Since its requester is
        // still active, `composeSheet` goes round its loop and begins another. `??=` keeps later
        // calls of `isActive` from making more requests.
        if (hasLeft) queueMicrotask(() => (joined ??= compose('just in time', requester())))
        return !hasLeft
      },
    }
    expect(await compose('just in time', leaving)).toBeNull()
    expect(filesOn(await joined!)).toEqual(['just in time'])
  })
})

describe('memory of the sheet compositor', () => {
  test('a file that is used both as a layer and as an image is downloaded only once', async () => {
    await Promise.all([compose('strip'), loadAssetImage('strip')])
    await loadAssetImage('strip')
    expect(browser.asked).toEqual(['strip'])
  })

  test('a released sheet is emptied, and composed again at the next request', async () => {
    const [one, other] = await Promise.all([compose('one'), compose('other')])
    releaseSheet('one')
    expect([one?.width, other?.width]).toEqual([0, 64])
    expect((await compose('one'))?.width).toBe(64)
    releaseAllSheets()
    expect(other?.width).toBe(0)
  })

  test('releasing all sheets cancels unfinished compositions, except those with an active requester', async () => {
    const download = gate()
    browser.answer('under way', download.opened)
    // The first has no `isActive`, so it accepts the null of its cancelled composition. The second
    // is still active and composes its sheet anew.
    const [old, next] = [compose('under way, old'), compose('under way, next', requester())]
    await until(() => expect(browser.asked).toHaveLength(2))
    releaseAllSheets()
    download.open()
    expect([await old, filesOn(await next)]).toEqual([null, ['under way, next']])
  })

  test('the sixteen layers that were used last stay decoded', async () => {
    // Seventeen layers are one more than the cache holds, so the least recently used one, `layer
    // 0`, is closed.
    for (let i = 0; i < 17; i++) await compose(`layer ${i}`)
    expect(browser.decoded.filter(({ closed }) => closed).map(({ url }) => url)).toEqual(['layer 0'])
  })

  test('a layer of an unfinished sheet stays decoded, however many layers other sheets use', async () => {
    const hat = gate()
    browser.answer('late hat', hat.opened)
    const sheet = composeSheet('patient', { urls: ['patient body', 'late hat'], width: 64, height: 64 })
    // These would push `patient body` out of the cache if the unfinished sheet did not count as
    // its user.
    for (let i = 0; i < 17; i++) await compose(`passer-by ${i}`)
    hat.open()
    expect(filesOn(await sheet)).toEqual(['patient body', 'late hat'])
  })
})
