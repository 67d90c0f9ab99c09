import { expect, test } from 'vitest'

test.each([
  ['/assets/maps/bar/layers.json', '/assets/maps/bar/layers.json?v=Ab3-x_9Z'],
  ['/assets/ui/badges.png?template=2', '/assets/ui/badges.png?template=2&v=c0'],
  ['/assets/maps/gym/layers.json', '/assets/maps/gym/layers.json'], // a folder without a version
])('the address of %s is %s', async (path, address) => {
  document.head.innerHTML = '<meta name="asset-versions" content="maps/bar=Ab3-x_9Z ui=c0" />'
  const { assetUrl } = await import('./asset-roots')
  expect(assetUrl(path)).toBe(address)
})
