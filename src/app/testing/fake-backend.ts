/** For tests: holds every request back until the test answers it, in any order. */
import { vi } from 'vitest'

export interface HeldRequest {
  method: string
  path: string // below /api
  query: Record<string, string>
  headers: Headers
  credentials?: RequestCredentials
  body: unknown
  answer(status: number, body?: unknown, headers?: Record<string, string>): void
  breakOff(): void // fails like a lost network
}

export class FakeBackend {
  readonly requests: HeldRequest[] = []
  private readonly taken = new Set<HeldRequest>()

  constructor() {
    vi.stubGlobal('fetch', (url: string, init: RequestInit) => this.receive(new URL(url, 'https://city.example'), init))
  }

  next(path: string): Promise<HeldRequest> {
    return vi.waitFor(
      () => {
        const request = this.requests.find((held) => held.path === path && !this.taken.has(held))
        if (!request) throw new Error(`No request for ${path}; there were: ${this.paths().join(', ')}`)
        this.taken.add(request)
        return request
      },
      { interval: 1 },
    )
  }

  async answer(path: string, status = 200, body?: unknown, headers?: Record<string, string>): Promise<HeldRequest> {
    const request = await this.next(path)
    request.answer(status, body, headers)
    return request
  }

  /** Leaves out pictures. Some screens load them ahead after half a second, so only slow tests would see them. */
  paths(): string[] {
    return this.requests.map(({ path }) => path).filter((path) => !path.startsWith('/assets/'))
  }

  private receive(url: URL, init: RequestInit): Promise<Response> {
    return new Promise((resolve, reject) => {
      const { method = 'GET', signal, body } = init
      const stop = () => reject(new DOMException('Aborted', 'AbortError'))
      if (signal?.aborted) stop()
      signal?.addEventListener('abort', stop)
      this.requests.push({
        method,
        path: url.pathname.replace(/^\/api/, ''),
        query: Object.fromEntries(url.searchParams),
        headers: new Headers(init.headers),
        credentials: init.credentials,
        body: typeof body === 'string' ? JSON.parse(body) : (body ?? undefined),
        answer(status, content = status < 400 ? undefined : { detail: '' }, headers) {
          resolve(new Response(typeof content === 'string' ? content : JSON.stringify(content), { status, headers }))
        },
        breakOff: () => reject(new TypeError('Failed to fetch')),
      })
    })
  }
}

export const grantFor = (userId: number, token = `token-${userId}`) => ({
  access_token: token,
  user_id: userId,
  is_admin: false,
  is_guest: false,
  locale: 'en' as const,
})
