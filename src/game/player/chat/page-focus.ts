import { nextTick, type Ref, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'

const isShown = (element: HTMLElement): boolean => element.getClientRects().length > 0

/** What was pressed is only hidden, so the keyboard would stay on it: it goes into the page, and back to its button. */
export function usePageFocus(root: Readonly<Ref<HTMLElement | null>>): void {
  const ui = useUiStore()
  let opener: Element | null = null

  watch(
    () => ui.playerPage,
    async (page, before) => {
      const pressed = document.activeElement
      if (!before) opener = pressed
      if (pressed !== document.body && !root.value?.contains(pressed)) return
      await nextTick()
      const buttons = [...(root.value?.querySelectorAll<HTMLElement>('button:enabled') ?? [])].filter(isShown)
      // A call draws the tools anew, and a page opened by a link has no opener.
      const back =
        buttons.find((button) => button === opener) ?? buttons.find(({ dataset }) => dataset.opens === before)
      const goal = (!page && back) || buttons[0]
      goal?.focus({ preventScroll: true })
    },
  )
}
