/** npm start: the client and the local city on one address of this machine. */
import { createReadStream, existsSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import { createServer, type Connect } from 'vite'
import { drawPictures } from '../art/draw'
import { FIRST_FAMILIES } from '../art/families'
import { openCity } from '../local-world/city'
import { pageSettings, writePage } from './page'

const backend = process.env.BACKEND // another backend's origin; the local city stays closed then
const showProgress = (done: number, all: number) => {
  if (process.stdout.isTTY) process.stdout.write(`\rDrawing pictures … ${done} of ${all}${done === all ? '\n' : ''}`)
}

await drawPictures(FIRST_FAMILIES, showProgress)

let drawing = true
/** Serves drawn pictures; one that is still to be drawn is waited for, any other missing file is a true 404. */
const pictures: Connect.NextHandleFunction = async (request, response) => {
  const path = decodeURIComponent(new URL(request.url ?? '/', 'http://page').pathname)
  const file = `public/assets${path}`
  while (drawing && !existsSync(file)) await wait(100)
  if (path.includes('..') || !/\.(png|json)$/.test(path) || !existsSync(file)) {
    response.statusCode = 404
    return void response.end()
  }
  response.setHeader('Content-Type', path.endsWith('.png') ? 'image/png' : 'application/json')
  createReadStream(file).pipe(response)
}

const city = backend ? null : await openCity({ file: '.city/city.json', log: console.log })
const settings = pageSettings()
const server = await createServer({
  server: {
    host: '127.0.0.1',
    port: Number(process.env.PORT ?? 5173),
    proxy: backend ? { '/api': { target: backend, changeOrigin: true } } : undefined,
    watch: { ignored: ['**/public/assets/**', '**/.city/**', '**/.shots/**', '**/.drawn/**', '**/dist/**'] },
  },
  plugins: [
    {
      name: 'city-and-pictures',
      configureServer({ middlewares }) {
        middlewares.use('/assets', pictures)
        if (city)
          middlewares.use((request, response, next) =>
            request.url?.startsWith('/api/') ? city.handle(request, response) : next(),
          )
      },
      transformIndexHtml: { order: 'pre', handler: (html) => writePage(html, settings) },
    },
  ],
})
await server.listen()
console.log(`\n  The city is open: ${server.resolvedUrls?.local[0] ?? 'http://127.0.0.1'}\n`)

const close = async () => {
  await Promise.all([server.close(), city?.close()])
  process.exit(0)
}
process.once('SIGINT', close)
process.once('SIGTERM', close)

try {
  await drawPictures(undefined, showProgress)
} catch (error) {
  console.error('Some pictures could not be drawn:', error)
} finally {
  drawing = false
}
