/** Which scratch tickets the player has opened, until their part of the story is loaded again. */
import type { ScratchCell, ScratchTicket } from '@/game/core/story/receipt-records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'

/** A ticket is identified by its `cells`, which stay the same object wherever it is shown, and in any language. */
const scratched = new WeakSet<readonly ScratchCell[]>()

export const isScratched = ({ cells }: Localized<ScratchTicket>): boolean => scratched.has(cells)
export const rememberScratched = ({ cells }: Localized<ScratchTicket>): void => void scratched.add(cells)
