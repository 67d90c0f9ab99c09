/**
 * Loads the texts that only the game shows. Shared texts are loaded with the game screen, which imports this module.
 * The texts of a surface, one of the game's main views, are loaded with that surface.
 */
import { addTexts, type Texts } from './catalogue'

export type SurfaceFolder = 'scene' | 'feed' | 'player' | 'dossier' | 'phone' | 'city'

const shared = import.meta.glob<Texts>('/src/game/{sprites,shared/*}/texts/{zh,en}.ts', {
  eager: true,
  import: 'default',
})
const ofSurfaces = import.meta.glob<Texts>('/src/game/{scene,feed,player,dossier,phone,city}/**/texts/{zh,en}.ts', {
  import: 'default',
})

const add = (file: string, texts: Texts) => addTexts(file.endsWith('zh.ts') ? 'zh' : 'en', texts)

/** Loads a surface's texts in both languages, so that a change of language never waits. */
export async function loadSurfaceTexts(folder: SurfaceFolder): Promise<void> {
  const files = Object.entries(ofSurfaces).filter(([file]) => file.startsWith(`/src/game/${folder}/`))
  await Promise.all(files.map(async ([file, load]) => add(file, await load())))
}

for (const [file, texts] of Object.entries(shared)) add(file, texts)
