/** Failures that tests inject into the next requests and the next events of the stream. */
export interface RequestFault {
  path: string // how the request's path begins, without /api; '/' matches all
  times?: number // how many requests are affected; 1 by default
  delayMs?: number
  status?: number // the request has no effect, and gets this status
  headers?: Record<string, string>
  body?: unknown
  lost?: boolean // the request takes effect, but its answer never arrives
}

/**
 * `cut` ends the stream; `skip` loses an update, `double` sends it twice, `swap` sends it after the next one,
 * `late` delays it and those that follow; `garble` damages it.
 */
export type StreamFault = 'cut' | 'skip' | 'double' | 'swap' | 'late' | 'garble'

export interface Faults {
  requests: RequestFault[]
  stream: StreamFault[] // each update that is sent to any client takes the first fault from this list
}

export function takeRequestFault({ requests }: Faults, path: string): RequestFault | null {
  const fault = requests.find((candidate) => path.startsWith(candidate.path))
  if (!fault) return null
  fault.times = (fault.times ?? 1) - 1
  if (fault.times <= 0) requests.splice(requests.indexOf(fault), 1)
  return fault
}
