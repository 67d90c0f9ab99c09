/** Counts what a page still holds after garbage collection. A leak makes these numbers grow. */
import type { Page } from 'playwright-core'

export interface Holdings {
  heap: number // MB
  nodes: number // in the page's body, and removed ones that are still referenced
  listeners: number
  effects: number // Vue's: one for each component and watcher
  refs: number // Vue's: values that components and stores keep
  timers: number // timeouts, intervals and requested animation frames
  observers: number
  addresses: number // object URLs
  streams: number
  textures: number
}

type Counted = Pick<Holdings, 'timers' | 'observers' | 'addresses' | 'streams' | 'textures'>

type Painter = WebGLRenderingContext | WebGL2RenderingContext

/** Expressions for one effect and one ref of the page. All objects of their classes are counted. */
const EFFECT = `document.querySelector('#app')._vnode.component.effect`
const REF = `document.querySelector('#app').__vue_app__.config.globalProperties.$pinia.state`

const COLLECTIONS = 5 // some objects can be collected only after others
const SAMPLES = 10 // the lowest count of timers is used, because some are about to end

/** Call it before the page is opened. The returned function counts. */
export async function countHoldings(page: Page): Promise<() => Promise<Holdings>> {
  await page.addInitScript(watchWhatIsHeld)
  const devtools = await page.context().newCDPSession(page)

  async function countLike(one: string): Promise<number> {
    const { result: type } = await devtools.send('Runtime.evaluate', { expression: `Object.getPrototypeOf(${one})` })
    const { objects } = await devtools.send('Runtime.queryObjects', { prototypeObjectId: type.objectId! })
    const { result: count } = await devtools.send('Runtime.callFunctionOn', {
      functionDeclaration: 'function () { return this.length }',
      objectId: objects.objectId!,
    })
    for (const { objectId } of [type, objects]) await devtools.send('Runtime.releaseObject', { objectId: objectId! })
    return count.value
  }

  return async () => {
    for (let done = 0; done < COLLECTIONS; done++) await devtools.send('HeapProfiler.collectGarbage')
    const [effects, refs] = [await countLike(EFFECT), await countLike(REF)]
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    const { nodes: all, jsEventListeners: listeners } = await devtools.send('Memory.getDOMCounters')
    // The head is left out: the page adds styles there whenever it loads more code.
    const nodes = all - (await page.evaluate(() => document.head.childNodes.length))
    const samples: Counted[] = []
    for (; samples.length < SAMPLES; await page.waitForTimeout(100))
      samples.push(await page.evaluate<Counted>('held()'))
    const timers = Math.min(...samples.map((sample) => sample.timers))
    return { ...samples.at(-1)!, timers, heap: usedSize / 2 ** 20, nodes, listeners, effects, refs }
  }
}

/** Counts timers, observers, object URLs, streams and textures. Runs in the page, before its own scripts. */
function watchWhatIsHeld(): void {
  const [timers, observers] = [new Set<unknown>(), new Set<unknown>()]
  const [addresses, streams] = [new Set<string>(), new Set<EventSource>()]
  const painters: { context: WeakRef<Painter>; textures: number }[] = []
  Object.assign(window, {
    held: (): Counted => ({
      timers: timers.size,
      observers: observers.size,
      addresses: addresses.size,
      streams: streams.size,
      textures: painters
        .filter(({ context }) => context.deref()?.isContextLost() === false)
        .reduce((sum, { textures }) => sum + textures, 0),
    }),
  })

  function watchTimer(start: 'setTimeout' | 'requestAnimationFrame', end: 'clearTimeout' | 'cancelAnimationFrame') {
    const [begin, cancel] = [window[start] as CallableFunction, window[end] as CallableFunction]
    const started = (run: CallableFunction, ...rest: unknown[]) => {
      const done = (...given: unknown[]) => {
        timers.delete(start + id)
        run(...given)
      }
      const id = begin(done, ...rest)
      timers.add(start + id)
      return id
    }
    const ended = (id: unknown) => {
      timers.delete(start + id)
      cancel(id)
    }
    Object.assign(window, { [start]: started, [end]: ended })
  }
  watchTimer('setTimeout', 'clearTimeout')
  watchTimer('requestAnimationFrame', 'cancelAnimationFrame')
  const [repeat, stop] = [window.setInterval as CallableFunction, window.clearInterval]
  Object.assign(window, {
    setInterval(...given: unknown[]) {
      const id = repeat(...given)
      timers.add(id)
      return id
    },
    clearInterval(id: number) {
      timers.delete(id)
      stop(id)
    },
  })

  for (const { prototype } of [ResizeObserver, MutationObserver, IntersectionObserver]) {
    const { observe, disconnect } = prototype as ResizeObserver
    Object.assign(prototype, {
      observe(this: ResizeObserver, ...given: Parameters<typeof observe>) {
        observers.add(this)
        observe.apply(this, given)
      },
      disconnect(this: ResizeObserver) {
        observers.delete(this)
        disconnect.call(this)
      },
    })
  }

  const { createObjectURL, revokeObjectURL } = URL
  URL.createObjectURL = (bytes) => {
    const address = createObjectURL(bytes)
    addresses.add(address)
    return address
  }
  URL.revokeObjectURL = (address) => {
    addresses.delete(address)
    revokeObjectURL(address)
  }

  window.EventSource = class extends EventSource {
    constructor(...given: ConstructorParameters<typeof EventSource>) {
      super(...given)
      streams.add(this)
    }
    override close() {
      streams.delete(this)
      super.close()
    }
  }

  function painterOf(context: Painter) {
    const known = painters.find((painter) => painter.context.deref() === context)
    if (!known) painters.push({ context: new WeakRef(context), textures: 0 })
    return known ?? painters.at(-1)!
  }
  for (const { prototype } of [WebGLRenderingContext, WebGL2RenderingContext]) {
    const { createTexture, deleteTexture } = prototype
    prototype.createTexture = function () {
      painterOf(this).textures++
      return createTexture.call(this)
    }
    prototype.deleteTexture = function (texture) {
      if (texture) painterOf(this).textures--
      deleteTexture.call(this, texture)
    }
  }
}
