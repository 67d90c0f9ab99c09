/** `Object.keys` with exact types. Only for tables written in the code: others may have keys that the type lacks. */
export const keysOf = <Key extends string>(table: Readonly<Partial<Record<Key, unknown>>>): Key[] =>
  Object.keys(table) as Key[]
