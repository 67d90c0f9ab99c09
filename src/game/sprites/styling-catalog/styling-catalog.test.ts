/*
 * Mounts the styling preview and the whole catalogue in a fake browser and checks what is
 * downloaded, drawn, reported and shown. Nothing counts as visible until a test calls
 * `scrollIntoView`, so a test can look at the state before loading, then let it start. `until`
 * waits for a result that must come, while `settle` gives unwanted work the time to show itself.
 * Downloaded pictures stay cached between tests, which is why the tests use different hairstyles
 * and skins.
 */
import { mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/messages/game-texts'
import { reportError } from '@/app/telemetry/crash-reports'
import { stylingPreviewView, stylingSelectionAppearance } from './styling-options'
import StylingCatalog from './StylingCatalog.vue'
import StylingPreview from './StylingPreview.vue'
import { fakeBrowser, filesOn, gate, placesOn, settle, until, type FakeBrowser } from '../testing/browser'
import { lookOf } from '../testing/engine'

// Vitest moves this call above the imports, so the components get the mock as well.
vi.mock('@/app/telemetry/crash-reports', () => ({ reportError: vi.fn() }))

let browser: FakeBrowser
/**
 * One callback for each observed element that has not yet been reported as visible.
 */
let unseen: (() => void)[]
/**
 * `splice(0)` empties the list, so each observation is reported once. Whatever is observed later
 * needs another call.
 */
const scrollIntoView = () => unseen.splice(0).forEach((see) => see())

beforeEach(() => {
  setLocale('en')
  browser = fakeBrowser()
  unseen = []
  // Calls would otherwise add up over the tests and break the check for exactly one report.
  vi.mocked(reportError).mockClear()
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private readonly tell: (entries: { isIntersecting: boolean }[]) => void) {}
      /**
       * Observing only queues the report, so that the test decides when the element comes into
       * view.
       */
      observe = () => unseen.push(() => this.tell([{ isIntersecting: true }]))
      disconnect() {}
    },
  )
})

describe('a styling preview', () => {
  // The element must be in the document, because the retry test checks `document.activeElement`.
  const showPreview = (hair_style: number) =>
    mount(StylingPreview, { props: { appearance: lookOf({ hair_style }), label: 'Ann' }, attachTo: document.body })

  test('loads nothing before it is scrolled into view', async () => {
    const preview = showPreview(1)
    await settle()
    expect([browser.asked, preview.text(), preview.attributes('aria-busy')]).toEqual([[], 'Loading', 'false'])
    scrollIntoView()
    await until(() => expect(preview.text()).toBe(''))
    // The first four numbers are the 20 × 30 box at 10, 20 that the fake canvas claims to contain.
    // It is drawn at 24, 4, four times as large: 80 × 120.
    expect(placesOn(preview.find('canvas').element)).toEqual([[10, 20, 20, 30, 24, 4, 80, 120]])
  })

  test('shows the look that was chosen last, even if the image of an earlier look arrives later', async () => {
    const slow = gate()
    browser.answer('Hairstyle_06', slow.opened)
    const preview = showPreview(6)
    scrollIntoView()
    // The look may change only after the slow download has begun, or there would be no late image
    // to ignore.
    await until(() => expect(browser.asked).not.toEqual([]))
    await preview.setProps({ appearance: lookOf({ hair_style: 7 }) })
    await until(() => expect(preview.text()).toBe(''))
    // Style 7 is already on the canvas. Now the image of style 6 arrives and gets its chance to
    // replace it.
    slow.open()
    await settle()
    expect(filesOn(preview.find('canvas').element)).toContain('PG_Hairstyle_07_32x32_1.png')
  })

  // Each failure is limited in number, so that the attempt after the click succeeds. The missing
  // file is spoilt for one request only: a silent second attempt would succeed and the error text
  // would never appear.
  test.each([
    ['a network error', 2, () => browser.answer('Hairstyle', 'offline', 3), 'environment'],
    ['a missing file', 3, () => browser.answer('Hairstyle', 'missing', 1), 'bug'],
    [
      'an unavailable canvas',
      4,
      () => vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValueOnce(null),
      'bug',
    ],
  ])('reports %s and can be retried', async (_, hair, spoil, errorClass) => {
    spoil()
    const preview = showPreview(hair)
    scrollIntoView()
    await until(() => expect(preview.text()).toContain('Image unavailable'))
    expect(reportError).toHaveBeenCalledExactlyOnceWith(expect.any(Error), {
      stage: 'styling_catalog_preview',
      errorClass,
    })
    await preview.find('button').trigger('click')
    expect(document.activeElement).toBe(preview.element)
    await until(() => expect(preview.text()).toBe(''))
  })
})

describe('the styling catalogue', () => {
  // `tile` counts from 1. A tile that does not exist is skipped without an error, and the
  // expectations of the test fail instead.
  async function pick(part: string, tile: number): Promise<VueWrapper> {
    const catalogue = mount(StylingCatalog)
    await catalogue.find(`[data-tab-id=${part}]`).trigger('click')
    await catalogue.findAll('.tile')[tile - 1]?.trigger('click')
    return catalogue
  }

  // `after` is the number of tiles before the details. Rows have three tiles, so tile 5 gives 6,
  // while tile 29 ends an incomplete row and gives 29. Accessory tile 4 is option 3, because "No
  // accessory" comes first.
  test.each([
    ['hair', 5, { count: '29 styles', after: 6, pictures: 1, colours: 7 }],
    ['hair', 29, { count: '29 styles', after: 29, pictures: 1, colours: 6 }],
    ['skin', 1, { count: '9 styles', after: 3, pictures: 1, colours: 0 }],
    ['accessory', 4, { count: '20 styles', after: 6, pictures: 3, colours: 10 }],
  ])('opens the details of %s number %i under its row', async (part, tile, expected) => {
    const catalogue = await pick(part, tile)
    expect({
      count: catalogue.find('.px-section__meta').text(),
      after: catalogue.findAll('.tiles > *').findIndex((child) => child.classes('details')),
      pictures: catalogue.findAll('.details canvas').length,
      colours: catalogue.findAll('.details [role=group] button').length,
    }).toEqual(expected)
  })

  test('shows the chosen colour, and closes the details when the tab changes', async () => {
    const catalogue = await pick('hair', 9)
    // Index 4 is the fifth colour, which the file name below ends with.
    await catalogue.findAll('.details button')[4]?.trigger('click')
    scrollIntoView()
    await until(() =>
      expect(filesOn(catalogue.find<HTMLCanvasElement>('.details canvas').element)).toContain(
        'PG_Hairstyle_09_32x32_5.png',
      ),
    )
    await catalogue.find('[data-tab-id=skin]').trigger('click')
    expect(catalogue.find('.details').exists()).toBe(false)
  })

  test('reloads a failed tile image when the tile is clicked', async () => {
    browser.answer('Skin_32x32_2', 'offline', 3)
    const catalogue = await pick('skin', 1)
    const tile = catalogue.findAll('.tile')[1]!
    scrollIntoView()
    await until(() => expect(tile.text()).toContain('Image unavailable'))
    await tile.trigger('click')
    // The first call emptied the list, so anything observed since the click has to be reported
    // anew.
    scrollIntoView()
    await until(() => expect(tile.text()).toBe('Pale pink'))
  })

  test('shows an accessory from the side on which it is worn, and throws for an unknown choice', () => {
    // 1 and 3 are worn on the back. 14 and 18 are not in the portrait catalogue, so they fall
    // through to `down`.
    const views = [0, 1, 3, 4, 14, 18].map((id) => stylingPreviewView('accessory', id))
    expect(views).toEqual(['portrait', 'up', 'up', 'portrait', 'down', 'down'])
    expect(stylingSelectionAppearance('accessory', 0, 0)).toMatchObject({ accessory_style: null })
    expect(() => stylingSelectionAppearance('hair', 27, 7)).toThrow('Unknown styling catalog selection: hair/27/7')
  })
})
