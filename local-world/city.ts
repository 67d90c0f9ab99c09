import type { IncomingMessage, ServerResponse } from 'node:http'

export interface CityOptions {
  file?: string // where the city remembers; without one it forgets when closed
  log?: (line: string) => void // codes that a mail would bring, and what happens
  controls?: boolean // tests may steer the city under /api/test/
}

export interface City {
  handle(request: IncomingMessage, response: ServerResponse): void // every request below /api/
  close(): Promise<void>
}

export async function openCity(_options: CityOptions = {}): Promise<City> {
  return {
    handle(_request, response) {
      response.statusCode = 404
      response.end('{"detail":"Not Found"}')
    },
    async close() {},
  }
}
