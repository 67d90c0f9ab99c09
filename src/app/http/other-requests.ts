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
