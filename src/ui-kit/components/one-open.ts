import { shallowRef } from 'vue'

export function useOneOpen<Key = string>() {
  const opened = shallowRef<Key | null>(null)
  const isOpen = (key: Key): boolean => opened.value === key

  function setOpen(key: Key, open: boolean): void {
    if (open) opened.value = key
    else if (isOpen(key)) opened.value = null
  }

  return {
    opened,
    isOpen,
    setOpen,
    toggle: (key: Key): void => setOpen(key, !isOpen(key)),
    close: (): void => void (opened.value = null),
  }
}
