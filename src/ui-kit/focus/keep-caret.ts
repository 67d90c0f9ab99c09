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
    if (start === null || end === null) return // always so in fields for an e-mail address
    await nextTick()
    const { value: after } = element
    // If only the text after the caret has changed, the caret keeps its distance from the start, otherwise from the end.
    // A caret at the end stays at the end.
    const moved = (at: number): number =>
      at < before.length && after.startsWith(before.slice(0, at))
        ? at
        : Math.max(0, after.length - (before.length - at))
    element.setSelectionRange(moved(start), moved(end), direction ?? undefined)
  })
}
