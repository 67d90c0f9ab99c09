/** The labels of an enumeration's values. The keys and their order are those of the backend. */
export type Labels = Record<string, [zh: string, en: string]>
