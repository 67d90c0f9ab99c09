/** The URL of the folder `public/assets`. */
export const assetsRoot = `${import.meta.env.BASE_URL.replace(/\/$/, '')}/assets`

/** The layers of the residents' sprite sheets. Special sheets have their own folders, such as `character_soak`. */
export const characterGeneratorRoot = `${assetsRoot}/character_generator`

/** The layers of the portraits, in the folders Skins, Eyes, Hairstyles and Accessories. */
export const portraitGeneratorRoot = `${assetsRoot}/portrait_generator`

/** The versions of the folders in `assetsRoot`. The build writes them into the page; a development page has none. */
function readVersions(): Map<string, string> {
  if (typeof document === 'undefined') return new Map() // in tests without a page
  const content = document.querySelector<HTMLMetaElement>('meta[name=asset-versions]')?.content ?? ''
  return new Map(Array.from(content.matchAll(/(\S+)=(\S+)/g), ([, folder = '', version = '']) => [folder, version]))
}
const versions = readVersions()

/** Adds the version of its folder to a path in `assetsRoot`, so that browsers can keep the file without asking. */
export function assetUrl(path: string): string {
  const [file = ''] = path.split('?')
  const version = versions.get(file.slice(assetsRoot.length + 1, file.lastIndexOf('/')))
  return version ? `${path}${file === path ? '?' : '&'}v=${version}` : path
}
