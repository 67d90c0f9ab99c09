/** Where the pictures lie that ship with the client. The base path is the build's; without one it is empty. */
export const assetsRoot = `${import.meta.env.BASE_URL.replace(/\/$/, '')}/assets`

/** Layer bundles; `character_performers`, `character_soak` and `character_pool` lie beside it. */
export const characterGeneratorRoot = `${assetsRoot}/character_generator`

/** Portrait layers, in Skins, Eyes, Hairstyles and Accessories. */
export const portraitGeneratorRoot = `${assetsRoot}/portrait_generator`

/** Every sprite's address passes through here: the one place to send it elsewhere. */
export const assetUrl = (path: string): string => path
