/** What tests let go wrong: for the next requests, and for the next events of the stream. */
export interface RequestFault {
  path: string // begins so, without /api; '/' stands for every request
  times?: number // 1 unless given
  delayMs?: number
  status?: number // answered instead of doing anything
  headers?: Record<string, string>
  body?: unknown
  lost?: boolean // done, but the answer never arrives
}

/**
 * `cut` ends the stream; `skip` loses an update, `double` sends it twice, `swap` sends it after the next one,
 * `late` holds it and all that follow back for a while; `garble` damages it.
 */
export type StreamFault = 'cut' | 'skip' | 'double' | 'swap' | 'late' | 'garble'

export interface Faults {
  requests: RequestFault[]
  stream: StreamFault[] // taken by the next updates, one each, whoever gets them
}

export function takeRequestFault({ requests }: Faults, path: string): RequestFault | null {
  const fault = requests.find((candidate) => path.startsWith(candidate.path))
  if (!fault) return null
  fault.times = (fault.times ?? 1) - 1
  if (fault.times <= 0) requests.splice(requests.indexOf(fault), 1)
  return fault
}
