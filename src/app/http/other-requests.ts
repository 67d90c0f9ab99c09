/** Requests that are not the API's, such as those for the client's own page. They have an end as well. */
import { withinLimit } from '@/app/waiting/time-limit'

interface Question extends Omit<RequestInit, 'signal'> {
  limitMs: number // for the answer and its reading
}

export const ask = <Value>(
  url: string,
  { limitMs, ...init }: Question,
  read: (answer: Response) => Value | Promise<Value>,
): Promise<Value> => withinLimit(limitMs, async (signal) => read(await fetch(url, { ...init, signal })))

/** Whether a new page can be had: else the player would lose the one that they have. */
export const serverAnswers = (): Promise<boolean> =>
  ask('/index.html', { limitMs: 5000, method: 'HEAD', cache: 'no-store' }, ({ ok }) => ok).catch(() => false)

const askForPage = (address: string, cache: RequestCache): Promise<string> =>
  ask(address, { limitMs: 8000, cache }, (answer) => {
    if (!answer.ok) throw new Error(`index.html fetch failed: ${answer.status}`)
    return answer.text()
  })

/** The page as the server has it now. */
export const newestPage = (): Promise<string> => askForPage('/index.html', 'no-store')

/**
 * Before a reload into a new version. A server that tells a page by its size and date takes the new one for the old and
 * answers "unchanged", and the browser shows the one that it keeps.
 */
export const renewKeptPage = (): Promise<string> => askForPage(location.href, 'reload')
