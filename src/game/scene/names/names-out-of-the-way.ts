/** Moves names out of the way of one another, and of emotes, items, badges and the face of the player's resident. */
import type { SceneActor } from '../actor/scene-actor'
import type { MapPoint } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'

// How long a name stays lifted after an emote or item has disappeared. So the name stays still if another emote follows
// soon, for example over a sleeper.
const emoteRoomMs = 3000
// Areas relative to an actor's feet, in map px.
const emotePlace = { x: 0, width: 30, top: -98, bottom: -61 }
const itemPlace = { ...emotePlace, top: -106 }
const badgePlace = { x: 20, width: 24, top: -64, bottom: -38 }
const headPlace = { x: 0, width: 24, top: -50, bottom: -20 }

/** The size of a name with its title, and the place from which `stackLabels` moves both up. In map pixels. */
interface LabelBox extends MapPoint {
  width: number
  titleHeight: number // 0 without a title
  lift: number // how far it was moved up in the previous frame
}

/** An area that no label may cover. */
interface KeptFree {
  x: number // its middle
  width: number
  top: number
  bottom: number
}

// Two labels, one above the other, change places only when the actor of the upper label is this many map px in front of
// the other actor. Without this margin, the labels of two actors who walk side by side would keep changing places.
const clearlyInFront = 12

/** Returns how far to move each label up. Where labels would overlap, the front actor's label stays lowest. */
export function stackLabels(
  labels: readonly LabelBox[],
  gap: number,
  step: number,
  keptFree: readonly KeptFree[] = [],
): number[] {
  const half = step / 3 // half the height of the letters
  const lowestFirst = [...keptFree].sort((a, b) => b.bottom - a.bottom)
  function clearOf({ x, width, titleHeight }: LabelBox, y: number): number {
    for (const place of lowestFirst) {
      const isBeside = Math.abs(place.x - x) >= (place.width + width) / 2
      const isAbove = y + half <= place.top
      const isBelow = y - titleHeight - half >= place.bottom
      if (!isBeside && !isAbove && !isBelow) y = place.top - half
    }
    return y
  }
  const standing = ({ y, lift }: LabelBox) => y - Math.min(lift, clearlyInFront)
  const groups: LabelBox[][] = []
  let last: LabelBox | undefined
  for (const label of [...labels].sort((a, b) => a.x - b.x)) {
    if (!last || label.x - last.x > (label.width + last.width) / 2 + gap) groups.push([])
    groups.at(-1)!.push(label)
    last = label
  }
  const lifts = new Map<LabelBox, number>()
  for (const group of groups) {
    let lowest = Infinity // y of the lowest free place
    for (const label of group.sort((a, b) => standing(b) - standing(a))) {
      const placed = clearOf(label, Math.min(label.y, lowest))
      lifts.set(label, label.y - placed)
      lowest = placed - label.titleHeight - step
    }
  }
  return labels.map((label) => lifts.get(label) ?? 0)
}

/**
 * Returns a function that lists the areas to keep free. Those of recent emotes and items are included until the actor
 * walks.
 */
export function watchKeptFree(scene: BaseScene): () => KeptFree[] {
  const emoteRoomUntil = new WeakMap<SceneActor, number>()

  function placesOf(actor: SceneActor): KeptFree[] {
    const { now } = scene.time
    const { sprite, shownEmote, itemIcon, statusBadge } = actor
    if (!sprite) return []
    if (shownEmote ?? itemIcon) emoteRoomUntil.set(actor, now + emoteRoomMs)
    else if (actor.isWalking) emoteRoomUntil.delete(actor)
    const places = []
    if (now < (emoteRoomUntil.get(actor) ?? 0)) places.push(itemIcon ? itemPlace : emotePlace)
    if (statusBadge) places.push(badgePlace)
    if (actor.actorId === scene.deps.world.currentRoleId) places.push(headPlace)
    return places.map(({ x, width, top, bottom }) => ({
      x: sprite.x + x,
      width,
      top: sprite.y + top,
      bottom: sprite.y + bottom,
    }))
  }
  return () => scene.actors().flatMap(placesOf)
}
