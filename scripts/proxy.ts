/** Passes the API's requests on to another backend, in place of the local city. */
import { request as plain } from 'node:http'
import { request as secure } from 'node:https'
import { pipeline } from 'node:stream'
import type { City } from '../local-world/city'
import { answerEmpty } from './files'

export type Backend = Pick<City, 'handle'>

/** Requests of our own page get the backend's origin. Those of other sites keep theirs, so the backend refuses them. */
export function proxyTo(backend: string): Backend {
  const { origin, host, protocol } = new URL(backend)
  const send = protocol === 'https:' ? secure : plain
  return {
    handle(request, response) {
      const isOwnPage = request.headers.origin === `http://${request.headers.host}`
      const headers = { ...request.headers, host, ...(isOwnPage && { origin }) }
      const passed = send(origin, { method: request.method, path: request.url, headers }, (answer) => {
        const cookies = answer.headers['set-cookie']?.map((cookie) => cookie.replace(/;\s*domain=[^;]*/i, ''))
        response.writeHead(answer.statusCode ?? 502, { ...answer.headers, ...(cookies && { 'set-cookie': cookies }) })
        response.flushHeaders() // now, because a stream's first data may come much later
        pipeline(answer, response, () => {})
      })
      passed.on('error', () => (response.headersSent ? response.destroy() : answerEmpty(response, 502)))
      response.on('close', () => passed.destroy())
      request.pipe(passed)
    },
  }
}
