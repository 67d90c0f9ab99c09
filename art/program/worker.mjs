// A worker thread starts without the TypeScript loader, so it registers its own.
import { parentPort } from 'node:worker_threads'
import { register } from 'tsx/esm/api'

register()
const { tasks } = await import('./tasks.ts')

parentPort.on('message', ({ task, values }) =>
  tasks[task](...values).then(
    (result) => parentPort.postMessage({ result }),
    (error) => parentPort.postMessage({ error: error?.stack ?? String(error) }),
  ),
)
