/** The URL of the folder `public/assets`. */
export const assetsRoot = `${import.meta.env.BASE_URL.replace(/\/$/, '')}/assets`

/** The layers of the residents' sprite sheets. Special sheets have their own folders, such as `character_soak`. */
export const characterGeneratorRoot = `${assetsRoot}/character_generator`

/** The layers of the portraits, in the folders Skins, Eyes, Hairstyles and Accessories. */
export const portraitGeneratorRoot = `${assetsRoot}/portrait_generator`

/** Returns the path unchanged. Most code that loads pictures calls this, so their address could be changed here. */
export const assetUrl = (path: string): string => path
