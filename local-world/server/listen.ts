import { once } from 'node:events'
import type { Server } from 'node:http'

/** Lets a server listen on this machine only. Port 0 means any free port. */
export async function listen(server: Server, port = 0) {
  // Simulating days blocks the process. A time-out would then close connections just as clients use them again.
  server.keepAliveTimeout = 0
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
