/** A fake browser for tests: it serves pictures, and its canvases remember what was drawn on them. */
import { vi } from 'vitest'

type Answer = 'missing' | 'offline' | 'no picture' | Promise<unknown> // a promise: the picture arrives when it resolves

interface Picture {
  url: string
  closed: boolean
  close(): void
}

interface Stroke {
  source: Picture | HTMLCanvasElement
  at: number[]
}

export interface FakeBrowser {
  asked: string[] // the URL of every download, in order
  decoded: Picture[]
  /** Sets the answer for files whose URL contains `part`, for the next `times` requests. Later ones succeed. */
  answer(part: string, answer: Answer, times?: number): void
  setHidden(hidden: boolean): void
  /** Lets the running time limits expire: all, or only those of at most `longest` ms. */
  runOutOfTime(longest?: number): void
}

const LONG_WAIT = 1000 // ms; timers this long count as time limits, shorter ones as pauses

const strokes = new WeakMap<HTMLCanvasElement, Stroke[]>()

/** Returns the names of the files that were drawn on a canvas, directly or from another canvas, in drawing order. */
export const filesOn = (canvas: HTMLCanvasElement | null): string[] =>
  ((canvas && strokes.get(canvas)) ?? []).flatMap(({ source }) =>
    source instanceof HTMLCanvasElement ? filesOn(source) : [source.url.replace(/.*\/|\?.*/g, '')],
  )

/** The coordinates and sizes passed to every drawImage call. */
export const placesOn = (canvas: HTMLCanvasElement | null): number[][] =>
  ((canvas && strokes.get(canvas)) ?? []).map(({ at }) => at)

/** Pretends that everything drawn is a picture of 20 × 30 pixels at position 10, 20. */
function readPixels(canvas: HTMLCanvasElement) {
  const data = new Uint8ClampedArray(canvas.width * canvas.height * 4)
  if (filesOn(canvas).length)
    for (const pixel of [20 * canvas.width + 10, 49 * canvas.width + 29]) data[pixel * 4 + 3] = 255
  return { data, width: canvas.width }
}

const contextOf = (canvas: HTMLCanvasElement) => ({
  canvas,
  clearRect: () => strokes.delete(canvas),
  drawImage(source: Stroke['source'], ...at: number[]) {
    if ('closed' in source && source.closed) throw new Error(`${source.url} was drawn after it was closed`)
    strokes.set(canvas, [...(strokes.get(canvas) ?? []), { source, at }])
  },
  getImageData: () => readPixels(canvas),
})

/**
 * Replaces downloads, images, canvases and timers. Pauses of less than a second are skipped. The tested modules keep
 * their caches, so every test needs its own file names.
 */
export function fakeBrowser(): FakeBrowser {
  const rules: { part: string; answer: Answer; times: number }[] = []
  const asked: string[] = []
  const decoded: Picture[] = []

  const unlessGivenUp = (answer: Answer | undefined, signal?: AbortSignal | null) =>
    new Promise((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason))
      void Promise.resolve(answer).then(resolve, reject)
    })

  async function download(url: string, signal?: AbortSignal | null): Promise<Response> {
    asked.push(url)
    const rule = rules.find(({ part, times }) => url.includes(part) && times > 0)
    if (rule) rule.times--
    const answer = await unlessGivenUp(rule?.answer, signal)
    if (answer === 'offline') throw new TypeError('Failed to fetch')
    return new Response(answer === 'no picture' ? '<html>' : url, { status: answer === 'missing' ? 404 : 200 })
  }

  async function decode(file: Blob): Promise<Picture> {
    const url = await file.text()
    if (url === '<html>') throw new Error('The source image could not be decoded.')
    const picture = { url, closed: false, close: () => void (picture.closed = true) }
    decoded.push(picture)
    return picture
  }

  const objects = new Map<string, Blob>()
  let lastObject = 0
  URL.createObjectURL = (file) => {
    const address = `blob:${++lastObject}`
    if (file instanceof Blob) objects.set(address, file)
    return address
  }
  URL.revokeObjectURL = (address) => void objects.delete(address)

  class FakeImage extends EventTarget {
    url = ''
    set src(address: string) {
      void objects
        .get(address)
        ?.text()
        .then((url) => {
          this.url = url
          this.dispatchEvent(new Event(url === '<html>' ? 'error' : 'load'))
        })
    }
  }

  vi.stubGlobal('fetch', (url: string, { signal }: RequestInit = {}) => download(url, signal))
  vi.stubGlobal('createImageBitmap', decode)
  vi.stubGlobal('Image', FakeImage)
  const timeLimits = new Map<() => void, number>()
  vi.stubGlobal('setTimeout', (run: () => void, delay = 0) =>
    delay < LONG_WAIT ? setImmediate(run) : void timeLimits.set(run, delay),
  )
  const runOutOfTime = (longest = Infinity) =>
    timeLimits.forEach((delay, run) => delay <= longest && timeLimits.delete(run) && run())
  Object.assign(HTMLCanvasElement.prototype, {
    getContext(this: HTMLCanvasElement) {
      return contextOf(this)
    },
  })

  function setHidden(hidden: boolean): void {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  setHidden(false)
  return {
    asked,
    decoded,
    setHidden,
    runOutOfTime,
    answer: (part, answer, times = Infinity) => rules.push({ part, answer, times }),
  }
}

/** Pass `opened` to `answer` to hold a download back until the test calls `open`. */
export function gate(): { opened: Promise<void>; open(): void } {
  let open = () => {}
  const opened = new Promise<void>((resolve) => (open = resolve))
  return { opened, open }
}

/** Runs everything that is ready to run, but waits for no held-back download or time limit. */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < 30; turn++) await new Promise(setImmediate)
}

/** The timeout is long, so that tests also pass on a busy machine. */
export const until = (expectation: () => void): Promise<void> => vi.waitFor(expectation, { interval: 2, timeout: 4000 })
