import type { DeclutterKind } from '@/app/api/player'
import { useDeclutterSelection } from '@/game/shared/declutter/declutter-selection'
import { useOneOpen } from '@/ui-kit/components/one-open'

/** Cards that open one at a time. While the player declutters, a tap selects a card instead. */
export function usePickOrOpen(kind: DeclutterKind) {
  const declutter = useDeclutterSelection(kind)
  const { isOpen, setOpen } = useOneOpen<string>()

  const cardProps = (id: string) =>
    declutter.active
      ? { clickable: true, selected: declutter.isSelected(id), onClick: () => declutter.toggle(id) }
      : { expandable: true, expanded: isOpen(id), 'onUpdate:expanded': (open: boolean) => setOpen(id, open) }

  return { declutter, cardProps }
}
