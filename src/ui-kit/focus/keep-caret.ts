import { nextTick, watch, type Ref } from 'vue'

/**
 * Keeps the caret where somebody is writing when the client changes the field's text, such as when a sent text leaves
 * the field. Browsers would move the caret to the end.
 */
export function useKeptCaret(
  field: Readonly<Ref<HTMLInputElement | HTMLTextAreaElement | null>>,
  text: () => string,
): void {
  watch(text, async (next) => {
    const element = field.value
    if (!element || element !== document.activeElement || element.value === next) return
    const { selectionStart: start, selectionEnd: end, selectionDirection: direction, value: before } = element
    if (start === null || end === null) return // fields for an e-mail address don't tell
    await nextTick()
    const { value: after } = element
    /** Counts from the start if the text has changed only after the caret, otherwise from the end. */
    const moved = (at: number): number =>
      at < before.length && after.startsWith(before.slice(0, at))
        ? at
        : Math.max(0, after.length - (before.length - at))
    element.setSelectionRange(moved(start), moved(end), direction ?? undefined)
  })
}
