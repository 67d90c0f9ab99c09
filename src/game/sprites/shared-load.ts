/** Everybody who asks for a key gets the same load; a failed one is forgotten, so that the next to ask tries afresh. */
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
