/** Shares one load between all callers with the same key. After a failed load, the next call loads again. */
export function sharedLoad<Value>(
  loads: Map<string, Promise<Value>>,
  key: string,
  load: () => Promise<Value>,
): Promise<Value> {
  const known = loads.get(key)
  if (known) return known
  const value = load()
  loads.set(key, value)
  value.catch(() => {
    if (loads.get(key) === value) loads.delete(key)
  })
  return value
}
