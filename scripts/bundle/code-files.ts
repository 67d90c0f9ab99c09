/** Divides the client's code into files, and lets browsers request the first ones early. */
import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'

/** Puts a surface's texts, which lie in many folders, into one file: they are always loaded together. */
function textsChunk(file: string): string | null {
  const surface = /\/src\/game\/(scene|feed|player|dossier|phone|city)\/(.+\/)?texts\//.exec(file)?.[1]
  return surface ? `${surface}-texts` : null
}

const source = (file: string) => fileURLToPath(new URL(`../../src/${file}`, import.meta.url))

/**
 * The steps by which a player enters the game. All code that a step needs, and no earlier step, is bundled into one
 * file: dozens of small files would take longer to load, even from the browser's cache.
 */
const WAY_IN = {
  start: [
    'app/application.ts',
    'entry/sign-in/LoginView.vue', // sessions may end at any time, also offline
    'app/telemetry/report-limit.ts', // else the crash reporter, which starts on the first page, would load the game
  ],
  lobby: [
    'entry/sign-in/AuthFlowView.vue',
    'entry/welcome/AiDataUseView.vue',
    'entry/sign-in/GuestEntryView.vue',
    'entry/welcome/NewUserGuideView.vue',
    'entry/survey/SurveyView.vue',
    'entry/worlds/WorldLobbyView.vue',
    'entry/roles/RoleSelectView.vue',
  ],
  creation: ['entry/roles/RoleCreationView.vue'],
  game: ['game/shell/GameView.vue'],
  place: ['game/scene/runtime/first-place.ts'],
  recap: ['game/city/recap/RecapSurface.vue'],
}

/** Known players skip these steps. So the code that these steps share with the game has a file of its own, `common`. */
const SKIPPED: (string | null)[] = ['lobby', 'creation']

/** Returns a function that names the file for a module: usually the first step that needs the module. */
function stepChunks(): (file: string, context: Rolldown.ChunkingContext) => string | null {
  const steps = new Map<string, string | null>()
  return (file, context) => {
    const claim = (module: string, step: string | null): void => {
      const first = steps.get(module)
      const isShared = first !== undefined && SKIPPED.includes(first) && !SKIPPED.includes(step)
      if (first !== undefined && !isShared) return
      steps.set(module, isShared ? 'common' : step)
      for (const needed of context.getModuleInfo(module)?.importedIds ?? []) claim(needed, step)
    }
    claim(source('main.ts'), null) // has a file of its own, which index.html loads
    for (const [step, files] of Object.entries(WAY_IN)) for (const first of files) claim(source(first), step)
    return steps.get(file) ?? null
  }
}

/** For the bundler's `codeSplitting` */
export const codeGroups: Rolldown.CodeSplittingGroup[] = [
  { debugName: 'texts', name: textsChunk },
  { debugName: 'way in', name: stepChunks(), includeDependenciesRecursively: false },
]

/**
 * Names of the code files that newcomers need after the sign-in page. `load-ahead.ts` downloads them early. The last
 * three contain code that the scene shares with other surfaces.
 */
const AHEAD = {
  lobby: 'common|lobby',
  creation: 'creation',
  game: 'game|place|SceneCanvas|scene-texts|bubbles-and-cart|walk-grid|terrain-brush',
}

let base = '/' // the build's base path

/**
 * Makes the browser request the first screen's code at once, not only when `main.ts` asks for it, and lists the files of
 * `AHEAD` in the page. Their addresses are incomplete, because `version-reload.ts` reloads a page that hasn't loaded all
 * code files whose addresses are in the newest page.
 */
export const codeAhead: Plugin = {
  name: 'code-ahead',
  apply: 'build',
  configResolved: (config) => void ({ base } = config),
  transformIndexHtml: {
    order: 'post',
    handler(_, { bundle = {} }) {
      const filesOf = (names: string) =>
        Object.keys(bundle).filter((file) => new RegExp(`^assets/(${names})-.{8}\\.(js|css)$`).test(file))
      const preloads = filesOf('start').map((file) => {
        const how = file.endsWith('.js') ? { rel: 'modulepreload' } : { rel: 'preload', as: 'style' }
        return { tag: 'link', attrs: { ...how, crossorigin: true, href: base + file } }
      })
      const lists = Object.entries(AHEAD).map(([step, names]) => {
        const content = filesOf(names).join(' ').replaceAll('assets/', '')
        return { tag: 'meta', attrs: { name: `code-${step}`, content } }
      })
      return [...preloads, ...lists]
    },
  },
}
