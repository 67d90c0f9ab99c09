/** Of the backend that this client was made for; a backend of another version makes the page look for a newer client. */
export const PROTOCOL_VERSION = 75
