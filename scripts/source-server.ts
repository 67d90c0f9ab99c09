/** Delivers the client from its sources, through Vite, and behaves as its real server does. `npm run dev` uses it. */
import { createServer, type Connect, type InlineConfig, type Plugin } from 'vite'
import type { ClientServer } from './client-server'
import { answerEmpty, namesFile, pathOf, refuseFrames, sendFile } from './files'
import { writePage, type PageSettings } from './page'
import type { Backend } from './proxy'

export interface SourceOptions {
  backend: Backend
  settings: PageSettings
  port: number // if it is busy, the next free port is used
  isDrawing(): boolean
}

const NOT_SERVED = ['.env', '.env.*', '*.{crt,pem}', '**/.git/**', '**/.city/**'] // .city/ contains the city's secrets
const NOT_WATCHED = ['public/assets', '.city', '.shots', '.drawn', '.built', 'dist'].map((folder) => `**/${folder}/**`)

export async function serveSources(options: SourceOptions, config: InlineConfig = {}): Promise<ClientServer> {
  const { settings, port } = options
  const server = await createServer({
    ...config,
    plugins: [asRealServer(options)],
    server: {
      host: '127.0.0.1',
      port,
      cors: false,
      fs: { deny: NOT_SERVED },
      watch: { ignored: NOT_WATCHED },
    },
  })
  await server.listen()
  const [address] = server.resolvedUrls?.local ?? []
  if (!address) throw new Error('The server has no address')
  return { origin: new URL(address).origin, settings, close: () => server.close() }
}

function asRealServer({ backend, settings, isDrawing }: SourceOptions): Plugin {
  const beforeVite: Connect.NextHandleFunction = async (request, response, next) => {
    if (request.url?.startsWith('/api/')) return backend.handle(request, response)
    const path = pathOf(request.url)
    if (path === null) return answerEmpty(response, 400)
    // Otherwise any website could make Vite open files in the developer's editor.
    const isOwnPage = request.headers['sec-fetch-site'] === 'same-origin'
    if (/^\/__open-in-editor/i.test(path) && !isOwnPage) return answerEmpty(response, 403)
    refuseFrames(response)
    if (!path.startsWith('/assets/')) return next()
    await sendFile(response, `public${path}`, { isDrawing })
  }
  /** Answers missing files with 404. Vite alone would send the page. */
  const afterVite: Connect.NextHandleFunction = ({ url, originalUrl }, response, next) =>
    pathOf(url) === '/index.html' && namesFile(pathOf(originalUrl) ?? '') ? answerEmpty(response, 404) : next()
  return {
    name: 'as-real-server',
    configureServer({ middlewares }) {
      middlewares.use(beforeVite)
      return () => void middlewares.use(afterVite)
    },
    transformIndexHtml: {
      order: 'pre',
      handler: (html, { path }) => (path === '/index.html' ? writePage(html, settings) : html),
    },
  }
}
