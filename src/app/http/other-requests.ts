/** Requests outside the backend's API, such as for the client's own page. They have a time limit, too. */
import { withinLimit } from '@/app/waiting/time-limit'

interface LimitedRequest extends Omit<RequestInit, 'signal'> {
  limitMs: number // for the response and its body together
}

export const requestWithLimit = <Value>(
  url: string,
  { limitMs, ...init }: LimitedRequest,
  read: (answer: Response) => Value | Promise<Value>,
): Promise<Value> => withinLimit(limitMs, async (signal) => read(await fetch(url, { ...init, signal })))

/** Whether the server can be reached. Ask before a reload: without a server, the player would lose the open page. */
export const serverAnswers = (): Promise<boolean> =>
  requestWithLimit('/index.html', { limitMs: 5000, method: 'HEAD', cache: 'no-store' }, ({ ok }) => ok).catch(
    () => false,
  )

const fetchPage = (address: string, cache: RequestCache): Promise<string> =>
  requestWithLimit(address, { limitMs: 8000, cache }, (answer) => {
    if (!answer.ok) throw new Error(`index.html fetch failed: ${answer.status}`)
    return answer.text()
  })

export const newestPage = (): Promise<string> => fetchPage('/index.html', 'no-store')

/**
 * Replaces the page in the browser's cache, before a reload into a new version. Otherwise a server that compares only
 * the size and the date may answer "unchanged" (304), and the browser would show the old page again.
 */
export const renewCachedPage = (): Promise<string> => fetchPage(location.href, 'reload')
