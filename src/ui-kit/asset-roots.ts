/** Where the pictures of residents lie. The base path is the build's; without one it is empty. */
const base = import.meta.env.BASE_URL.replace(/\/$/, '')

/** Layer bundles; `character_performers`, `character_soak` and `character_pool` lie beside it. */
export const characterGeneratorRoot = `${base}/assets/character_generator`

/** Portrait layers, in Skins, Eyes, Hairstyles and Accessories. */
export const portraitGeneratorRoot = `${base}/assets/portrait_generator`

/** Every sprite's address passes through here: the one place to send it elsewhere. */
export const assetUrl = (path: string): string => path
