/** The values of an enumeration exactly as the backend sends them and in its order, each with its two labels. */
export type Labels = Record<string, [zh: string, en: string]>
