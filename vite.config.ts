import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import type { Plugin, Rolldown } from 'vite'
import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'
import { addAssetVersions } from './scripts/asset-versions.ts'

/** The first versions with `Object.hasOwn` and `Array.prototype.at`. index.html rejects older ones. */
const OLDEST_BROWSERS = ['chrome93', 'edge93', 'firefox92', 'safari15.4', 'ios15.4']

/** Puts a surface's texts, which lie in many folders, into one file: they are always loaded together. */
function textsChunk(file: string): string | null {
  const surface = /\/src\/game\/(scene|feed|player|dossier|phone|city)\/(.+\/)?texts\//.exec(file)?.[1]
  return surface ? `${surface}-texts` : null
}

const source = (file: string) => fileURLToPath(new URL(`./src/${file}`, import.meta.url))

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
const codeAhead: Plugin = {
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

/** Leaves the sound and the WebGL debugger out of Phaser, whose sources ask for these two names. */
const PHASER_SWITCHES = { define: { 'typeof FEATURE_SOUND': 'false', 'typeof WEBGL_DEBUG': 'false' } }

/** Lets the built page run only its own scripts, because a foreign script could steal the player's session. */
const onlyOwnScripts: Plugin = {
  name: 'only-own-scripts',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(page) {
      const inline = [...page.matchAll(/<script>([^]*?)<\/script>/g)].map(([, code = '']) => code)
      const hashes = inline.map((code) => `'sha256-${createHash('sha256').update(code).digest('base64')}'`)
      const content = `script-src 'self' ${hashes.join(' ')}; object-src 'none'; base-uri 'none'`
      return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head' }]
    },
  },
}

/** Stops the build if an address can't be resolved. Vite would only warn, and leave the address as it was written. */
const nothingMissing: Plugin = {
  name: 'nothing-missing',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !/\.(html|css)$/.test(file.fileName)) continue
        const [, missing] = /["'(](\/src\/[^"')]+)/.exec(String(file.source)) ?? []
        if (missing)
          this.error(`${file.fileName} refers to ${missing}, which does not exist. \`npm run draw\` draws pictures.`)
      }
    },
  },
}

const FONTS = ['@fontsource/fusion-pixel-12px-proportional-sc', '@fontsource-variable/noto-sans-sc']

/** Comments with a copyright notice: blocks, and runs of lines that begin with two slashes. */
const NOTICES =
  /\/\*(?:(?!\*\/)[^])*Copyright \(c\)[^]*?\*\/|(?:^ *\/\/.*\n)*^ *\/\/ Copyright \(c\).*\n(?:^ *\/\/.*\n)*/gm

/** Adds the licences that Vite doesn't collect: those of the fonts, and of foreign code inside Phaser's files. */
const moreLicenses: Plugin = {
  name: 'more-licenses',
  apply: 'build',
  generateBundle() {
    const read = (file: string) => readFileSync(`node_modules/${file}`, 'utf8')
    const ofPhaser = [...this.getModuleIds()].filter((file) => file.includes('/phaser/src/'))
    const licenses = {
      ...Object.fromEntries(FONTS.map((name) => [name, read(`${name}/LICENSE`)])),
      'inside-phaser': ofPhaser.flatMap((file) => readFileSync(file, 'utf8').match(NOTICES) ?? []).join('\n\n'),
    }
    for (const [name, source] of Object.entries(licenses))
      this.emitFile({ type: 'asset', fileName: `licenses/${name}.txt`, source })
  },
}

/** Adds a copy of each code file, compressed with Brotli: a sixth smaller than with gzip. */
const brotliCopies: Plugin = {
  name: 'brotli-copies',
  apply: 'build',
  async writeBundle({ dir = '' }, bundle) {
    const code = Object.keys(bundle).filter((file) => /\.(js|css)$/.test(file))
    const compress = async (file: string) =>
      writeFile(`${file}.br`, await promisify(brotliCompress)(await readFile(file)))
    await Promise.all(code.map((file) => compress(join(dir, file))))
  },
}

/** Lets browsers keep pictures and maps. `npm start` builds without them, and adds their versions later. */
const assetVersions: Plugin = {
  name: 'asset-versions',
  apply: 'build',
  writeBundle({ dir }) {
    const { publicDir, build } = this.environment.config
    if (dir && publicDir && build.copyPublicDir) addAssetVersions(dir)
  },
}

const LONG_TESTS = [
  /\/e2e\/([\w-]+\/|scene|game-history|gallery|sprites|exactly-once|page-trial)/,
  /\/(bad-input|fault-trial|tour|life|draw|places|memory-file|profiles|sheets|past|economy-pages)\.test/,
]

/** Starts long test files first, so that none runs alone at the end. Vitest knows durations only after a first run. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files)
    const isLong = ({ moduleId }: TestSpecification) => LONG_TESTS.some((names) => names.test(moduleId))
    return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))]
  }
}

export default defineConfig({
  plugins: [vue(), codeAhead, onlyOwnScripts, nothingMissing, moreLicenses, brotliCopies, assetVersions],
  resolve: {
    alias: {
      '@': fileURLToPath(new URL('./src', import.meta.url)),
      'phaser/src': '/node_modules/phaser/src', // needed because Phaser's package exports only the whole
      phaser: '/src/game/scene/engine/phaser.js', // half of the engine, for `npm run dev` and builds
    },
  },
  optimizeDeps: { rolldownOptions: { transform: PHASER_SWITCHES } },
  build: {
    target: OLDEST_BROWSERS,
    assetsDir: 'assets',
    chunkSizeWarningLimit: 1200, // kB; with all of Phaser, the scene's file would be larger
    license: { fileName: 'licenses/libraries.txt' },
    rolldownOptions: {
      transform: PHASER_SWITCHES,
      // `after-reload.ts` imports modules on demand that other files import statically
      checks: { ineffectiveDynamicImport: false },
      output: {
        // Lets Chromium compile the whole scene in the background while it loads. Otherwise, Chromium compiles each
        // function on the main thread when it is first called: some thousands until the city is drawn.
        postBanner: ({ name }) => (name === 'SceneCanvas' ? '//# allFunctionsCalledOnLoad' : ''),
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
    sequence: { sequencer: LongestFirst },
    maxWorkers: '100%',
    projects: [
      {
        extends: true,
        resolve: { alias: { phaser: '/node_modules/phaser/dist/phaser.esm.js' } }, // Node can't run Phaser's sources
        test: {
          name: 'unit',
          include: ['{src,dev}/**/*.test.ts'], // client code, for which happy-dom provides a page
          environment: 'happy-dom',
          setupFiles: 'src/app/testing/page.ts',
          pool: 'vmForks', // every file has globals and modules of its own, without a process of its own
          restoreMocks: true,
          testTimeout: 60_000, // long, because the machine may be busy
        },
      },
      {
        extends: true,
        test: {
          name: 'unit-node',
          include: ['{art,local-world,scripts}/**/*.test.ts'],
          globalSetup: 'local-world/testing/young-worlds.ts',
          isolate: false, // a file reuses the modules that others have loaded
          restoreMocks: true,
          testTimeout: 60_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['e2e/**/*.test.ts'],
          globalSetup: ['local-world/testing/young-worlds.ts'],
          testTimeout: 900_000, // only ends tests that hang
          hookTimeout: 900_000,
          expect: { poll: { timeout: 90_000 } },
          isolate: false, // a file reuses the modules that others have loaded, but has a city of its own
          maxWorkers: 8,
          retry: process.env.CI ? 1 : 0, // in CI, nobody is there to run a failed test again
        },
      },
    ],
  },
})
