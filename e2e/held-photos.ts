import type { Page } from 'playwright-core'

/** Call before the page is opened. Returns a function that counts the photos of Moments in the page's memory. */
export async function countHeldPhotos(page: Page): Promise<() => Promise<number>> {
  await page.addInitScript(() => {
    // Only photos are counted: portraits have object URLs, too, while they are decoded.
    const [read, photos] = [Response.prototype.blob, new WeakSet<object>()]
    Response.prototype.blob = async function () {
      const bytes = await read.call(this)
      if (/\/moments\/\d+\/photo/.test(this.url)) photos.add(bytes)
      return bytes
    }
    const [create, revoke, held] = [URL.createObjectURL, URL.revokeObjectURL, new Set<string>()]
    URL.createObjectURL = (bytes) => {
      const address = create(bytes)
      if (photos.has(bytes)) held.add(address)
      return address
    }
    URL.revokeObjectURL = (address) => {
      held.delete(address)
      revoke(address)
    }
    Object.assign(window, { held })
  })
  return () => page.evaluate<number>('held.size')
}
