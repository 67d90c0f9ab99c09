/** Stubs for what the test page can't do: drawing, and loading pictures and fonts. The engine draws on import. */

const context = {
  measureText: (text: string) => ({ width: 6 * text.length, actualBoundingBoxAscent: 10, actualBoundingBoxDescent: 2 }),
  getImageData: () => ({ data: [255, 200, 100, 255] }),
}
const doingNothing = new Proxy(context, { get: (known, name) => Reflect.get(known, name) ?? (() => {}) })

Object.assign(HTMLCanvasElement.prototype, { getContext: (kind: string) => (kind === '2d' ? doingNothing : null) })
Object.defineProperty(HTMLImageElement.prototype, 'src', {
  set(this: HTMLImageElement) {
    Object.assign(this, { width: 32, height: 32 })
    queueMicrotask(() => this.dispatchEvent(new Event('load')))
  },
})

Object.defineProperty(document, 'fonts', { value: { check: () => true, load: () => Promise.resolve([]) } })

export const blankCanvas = (width: number, height: number): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width, height })
