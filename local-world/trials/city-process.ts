import { fork } from 'node:child_process'
import { once } from 'node:events'

/** Starts a city in a process that can be killed, and whose memory can be measured. */
export async function startCityProcess(file: string) {
  const child = fork(new URL('city-process-main.ts', import.meta.url), [file], {
    execArgv: ['--import', 'tsx', '--expose-gc'],
  })
  const ended = once(child, 'exit')
  async function told(): Promise<unknown> {
    const [message] = await Promise.race([once(child, 'message'), ended.then(() => [])])
    if (message === undefined) throw new Error("The city's process ended without sending a message")
    return message
  }
  return {
    origin: String(await told()),
    async bytesHeld() {
      child.send('weigh')
      return Number(await told())
    },
    async kill() {
      child.kill('SIGKILL')
      await ended
    },
  }
}
