/** Which scratch tickets the player has opened, for as long as the page lives. */
import type { ScratchCell, ScratchTicket } from '@/game/core/story/receipt-records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'

/** By their cells, which stay the same object wherever the ticket is drawn, and in whatever language. */
const scratched = new WeakSet<readonly ScratchCell[]>()

export const isScratched = ({ cells }: Localized<ScratchTicket>): boolean => scratched.has(cells)
export const rememberScratched = ({ cells }: Localized<ScratchTicket>): void => void scratched.add(cells)
