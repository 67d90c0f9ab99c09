import { shallowRef } from 'vue'

/** Of many cards, at most one is unfolded. */
export function useOneOpen<Key = string>() {
  const opened = shallowRef<Key | null>(null)
  const isOpen = (key: Key): boolean => opened.value === key

  /** Folding a card that another has replaced already leaves that other open. */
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
