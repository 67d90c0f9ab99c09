/** The URL of the folder `public/assets`. */
export const assetsRoot = `${import.meta.env.BASE_URL.replace(/\/$/, '')}/assets`

/** The layers of the residents' sprite sheets. Special sheets have their own folders, such as `character_soak`. */
export const characterGeneratorRoot = `${assetsRoot}/character_generator`

/** The layers of the portraits, in the folders Skins, Eyes, Hairstyles and Accessories. */
export const portraitGeneratorRoot = `${assetsRoot}/portrait_generator`

/** The versions of the folders in `assetsRoot`. The build writes them into the page; a development page has none. */
const versions = new Map(
  document
    .querySelector<HTMLMetaElement>('meta[name=asset-versions]')
    ?.content.split(' ')
    .map((entry) => entry.split('=') as [folder: string, version: string]),
)

/** Adds the version of its folder to a path in `assetsRoot`, so that browsers can keep the file without asking. */
export function assetUrl(path: string): string {
  const [file = ''] = path.split('?')
  const version = versions.get(file.slice(assetsRoot.length + 1, file.lastIndexOf('/')))
  return version ? `${path}${file === path ? '?' : '&'}v=${version}` : path
}
