import { createHash } from 'node:crypto'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Plugin } from 'vite'
import { addAssetVersions } from './scripts/asset-versions.ts'
import { codeAhead, codeGroups } from './scripts/bundle/code-files.ts'
import { moreLicenses } from './scripts/bundle/licenses.ts'

/** The first versions with `Object.hasOwn` and `Array.prototype.at`. index.html rejects older ones. */
const OLDEST_BROWSERS = ['chrome93', 'edge93', 'firefox92', 'safari15.4', 'ios15.4']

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
        codeSplitting: { groups: codeGroups },
      },
    },
  },
})
