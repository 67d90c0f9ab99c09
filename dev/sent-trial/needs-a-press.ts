/**
 * Tells which requests may be sent only because the user has pressed something: those that change something, with the
 * exceptions below. The sent trial and the browser tests check this.
 */

/** POST requests that change nothing. */
const READS =
  /^\/api\/(shop\/(overview|energy|refresh)|game\/(stream-ticket|player\/wallet\/sync)|admission-invites\/check|auth\/guest\/probe)$/

/** Requests that change something, but that the client sends without a press. The last kind is a crash report. */
const SENT_WITHOUT_PRESS =
  /^\/api\/(auth\/(refresh|logout|guest|guest\/presence|select-role|role-entry-complete)|push\/devices(\/.+)?|shop\/apple\/(cancel|transaction)|\d+\/envelope\/)$/

const pathOf = (address: string): string => address.split('?')[0] ?? ''

export const onlyReads = (method = 'GET', address: string): boolean => method === 'GET' || READS.test(pathOf(address))

export function needsPress(method = 'GET', address: string): boolean {
  const path = pathOf(address)
  return !onlyReads(method, address) && path.startsWith('/api/') && !SENT_WITHOUT_PRESS.test(path)
}
