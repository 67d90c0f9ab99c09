/** Writes details in one line, such as "Bakery · open", and leaves out missing ones. */
export const dotted = (...parts: (string | false | null | undefined)[]): string => parts.filter(Boolean).join(' · ')
