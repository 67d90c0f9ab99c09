/*
 * Merges the messages the resident has read, the notes it has noticed and the player's lines in
 * calls, then cuts them into sentences. Lines of one call share its time, and the stable sort
 * keeps their order.
 */
import type { Resident } from '../../memory'

/** The player's sentences that the resident has read or heard, oldest first. */
export function saidByPlayer({ thread, reach }: Resident): string[] {
  const texts = thread.filter(({ fromPlayer, read }) => fromPlayer && read)
  const calls = reach.calls.flatMap(({ at, lines }) =>
    lines.flatMap(({ speaker, content }) => (speaker === 'player' ? { at, content } : [])),
  )
  const notes = reach.notes.filter(({ noticed }) => noticed)
  return [...texts, ...notes, ...calls]
    .toSorted((a, b) => a.at - b.at)
    .flatMap(({ content }) => content?.match(/[^?？!！.。\n]+[?？!！.。]?/g) ?? [])
    .map((sentence) => sentence.trim())
}
