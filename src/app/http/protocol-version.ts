/** The version of the protocol that this client speaks. Imports nothing, so that any module may use it. */

/**
 * Raise it whenever the backend begins to send what older clients can't handle, such as a new part of the live state
 * (`updates-in-order.ts`), a new phone app (`app-list.ts`), or a new item on the console's home page (`attention.ts`).
 */
export const PROTOCOL_VERSION = 75

export const PROTOCOL_HEADER = 'X-KQR-Protocol-Version'

export const protocolHeaders = { [PROTOCOL_HEADER]: String(PROTOCOL_VERSION) }
