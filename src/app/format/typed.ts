/** Turns Arabic, Persian and full-width digits into 0 to 9. In Unicode, the last four bits of each are its value. */
export const plainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06f0-\u06f9\uff10-\uff19]/g, (digit) => String(digit.charCodeAt(0) % 16))

/** For a case-insensitive search. Turkish phones capitalize "isabel" as "İsabel", which must match, too. */
export const searchable = (text: string): string => text.toUpperCase().replaceAll('İ', 'I')
