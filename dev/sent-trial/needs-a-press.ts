/**
 * What changes something leaves a page only because somebody has pressed. The trial of what is sent holds this at the
 * wire, and every browser test in its page.
 */

/** Sent as what changes something is, but it only asks. */
const ASKS =
  /^\/api\/(shop\/(overview|energy|refresh)|game\/(stream-ticket|player\/wallet\/sync)|admission-invites\/check|auth\/guest\/probe)$/

/** The client does so by itself, and must. */
const GOES_BY_ITSELF =
  /^\/api\/(auth\/(refresh|logout|guest|guest\/presence|select-role|role-entry-complete)|push\/devices(\/.+)?|shop\/apple\/(cancel|transaction)|\d+\/envelope\/)$/ // the last are crash reports

const pathOf = (address: string): string => address.split('?')[0] ?? ''

export const onlyAsks = (method = 'GET', address: string): boolean => method === 'GET' || ASKS.test(pathOf(address))

export function needsPress(method = 'GET', address: string): boolean {
  const path = pathOf(address)
  return !onlyAsks(method, address) && path.startsWith('/api/') && !GOES_BY_ITSELF.test(path)
}
