import { once } from 'node:events'
import { availableParallelism } from 'node:os'
import { Worker } from 'node:worker_threads'
import type { Tasks } from './tasks'

/** Worker threads, at most one for each core, started only when needed. Tasks start in the order given. */
export class Pool {
  private readonly workers = new Set<Worker>()
  private readonly idle: Worker[] = []
  private readonly waiting: ((worker: Worker) => void)[] = []

  async run<Task extends keyof Tasks>(
    task: Task,
    ...values: Parameters<Tasks[Task]>
  ): Promise<Awaited<ReturnType<Tasks[Task]>>> {
    let worker = await this.take()
    worker.postMessage({ task, values })
    try {
      const [{ result, error }] = await once(worker, 'message').catch((crash: unknown) => {
        this.workers.delete(worker)
        worker = this.hire()
        throw crash
      })
      if (error) throw new Error(error.replace(/^Error: /, ''))
      return result
    } finally {
      this.release(worker)
    }
  }

  async close(): Promise<void> {
    await Promise.all([...this.workers].map((worker) => worker.terminate()))
  }

  private hire(): Worker {
    const worker = new Worker(new URL('worker.mjs', import.meta.url))
    this.workers.add(worker)
    return worker
  }

  private take(): Worker | Promise<Worker> {
    const free = this.idle.pop() ?? (this.workers.size < availableParallelism() ? this.hire() : undefined)
    return free ?? new Promise((resolve) => this.waiting.push(resolve))
  }

  private release(worker: Worker): void {
    const next = this.waiting.shift()
    if (next) next(worker)
    else this.idle.push(worker)
  }
}
