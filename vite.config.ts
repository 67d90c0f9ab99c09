import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Plugin, Rolldown } from 'vite'
import { defineConfig } from 'vitest/config'

/** The first with `Object.hasOwn` and `Array.prototype.at`, which is what index.html asks of a browser. */
const OLDEST_BROWSERS = ['chrome93', 'edge93', 'firefox92', 'safari15.4', 'ios15.4']

/** A surface's texts lie in many folders and are always fetched together. */
function textsChunk(file: string): string | null {
  const room = /\/src\/game\/(scene|feed|player|dossier|phone|city)\/(.+\/)?texts\//.exec(file)?.[1]
  return room ? `${room}-texts` : null
}

const source = (file: string) => fileURLToPath(new URL(`./src/${file}`, import.meta.url))

/**
 * The player's way into the game. What a step needs, and none before it, is one file. Else it would be dozens, and a
 * returning player would feel each.
 */
const WAY_IN = {
  start: ['app/application.ts', 'entry/sign-in/LoginView.vue'], // every session may end there, also without a network
  lobby: ['entry/worlds/WorldLobbyView.vue', 'entry/roles/RoleSelectView.vue'],
  creation: ['entry/roles/RoleCreationView.vue'],
  game: ['game/shell/GameView.vue'],
  recap: ['game/city/recap/RecapSurface.vue'],
}

/** Answers the step to which a module belongs. */
function stepChunks(): (file: string, context: Rolldown.ChunkingContext) => string | null {
  const steps = new Map<string, string | null>()
  return (file, context) => {
    const claim = (module: string, step: string | null): void => {
      if (steps.has(module)) return
      steps.set(module, step)
      for (const needed of context.getModuleInfo(module)?.importedIds ?? []) claim(needed, step)
    }
    claim(source('main.ts'), null) // the page itself names this file
    for (const [step, files] of Object.entries(WAY_IN)) for (const first of files) claim(source(first), step)
    return steps.get(file) ?? null
  }
}

/**
 * Chromium keeps what it has compiled, but gives it only to code that was preloaded as a plain script. Anything else is
 * compiled anew at every visit; at the first, when nothing is kept yet, that goes on while the code still arrives.
 */
const keptCompiled: Plugin = {
  name: 'kept-compiled',
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler(code) {
      const isReturning = 'performance.getEntriesByName(import.meta.url)[0]?.transferSize === 0'
      return code.replace("scriptRel = 'modulepreload'", `scriptRel = ${isReturning} ? 'preload' : 'modulepreload'`)
    },
  },
}

export default defineConfig({
  plugins: [vue(), keptCompiled],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    target: OLDEST_BROWSERS,
    assetsDir: 'assets',
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { debugName: 'texts', name: textsChunk },
            { debugName: 'way in', name: stepChunks(), includeDependenciesRecursively: false },
          ],
        },
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{src,art,dev,local-world,scripts}/**/*.test.ts'],
          environment: 'happy-dom',
          restoreMocks: true,
          testTimeout: 60_000, // a busy machine is no failure
        },
      },
      {
        extends: true,
        test: {
          name: 'pages',
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/setup.ts',
          testTimeout: 120_000, // the same here
          hookTimeout: 120_000,
          expect: { poll: { timeout: 40_000 } },
          maxWorkers: 4,
          retry: process.env.CI ? 1 : 0, // nobody is there to look again
        },
      },
    ],
  },
})
