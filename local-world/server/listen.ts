import { once } from 'node:events'
import type { Server } from 'node:http'

/** Opens a server to this machine only; without a port, on any free one. */
export async function listen(server: Server, port = 0) {
  server.keepAliveTimeout = 0 // after days lived in one go, a time-out would cut the connection just as it is used again
  await once(server.listen(port, '127.0.0.1'), 'listening')
  const address = server.address()
  if (!address || typeof address === 'string') throw new Error('The server has no address')
  return {
    origin: `http://127.0.0.1:${address.port}`,
    async close() {
      const closed = once(server.close(), 'close')
      server.closeAllConnections()
      await closed
    },
  }
}
