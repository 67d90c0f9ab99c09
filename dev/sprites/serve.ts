/** Builds this page and serves it, for the benchmark and the browser test. */
import { mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build, preview } from 'vite'

export async function serveSprites(): Promise<{ address: string; close(): Promise<void> }> {
  const folder = mkdtempSync(join(tmpdir(), 'sprites-'))
  await build({
    publicDir: false,
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true, assetsDir: 'code', rollupOptions: { input: 'dev/sprites/index.html' } },
  })
  symlinkSync(resolve('public/assets'), join(folder, 'assets'))
  const server = await preview({
    appType: 'mpa', // a missing picture is missing, not the page once more
    build: { outDir: folder },
    preview: { port: 0, host: '127.0.0.1' },
    logLevel: 'error',
  })
  return {
    address: `${server.resolvedUrls?.local[0]}dev/sprites/`,
    async close() {
      await server.close()
      rmSync(folder, { recursive: true })
    },
  }
}
