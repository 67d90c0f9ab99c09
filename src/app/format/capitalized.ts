/** Capitalizes a label for the beginning of a line: labels are written for the middle of a sentence. */
export const capitalized = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)
