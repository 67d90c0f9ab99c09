/** What people type, whatever keyboard they have. */

/** Arabic, Persian and full-width digits become plain ones. In Unicode, the last four bits of each are its value. */
export const plainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06f0-\u06f9\uff10-\uff19]/g, (digit) => String(digit.charCodeAt(0) % 16))

/** For a search in any case. Turkish has two kinds of i: a phone there begins "isabel" with an İ. */
export const searchable = (text: string): string => text.toUpperCase().replaceAll('İ', 'I')
