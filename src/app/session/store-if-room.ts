/** Stores a value that the client can do without. Returns false if the browser's storage is full. */
export function storeIfRoom(storage: Storage, key: string, value: string): boolean {
  try {
    storage.setItem(key, value)
    return true
  } catch {
    return false
  }
}
