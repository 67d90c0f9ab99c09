/** The labels with an actor's name and title. name-labels.ts places them, whose-names.ts decides whose are shown. */
import type Phaser from 'phaser'
import { addLabel, centreOnPixels, restyleLabel } from '../actor/decorations/outlined-text'
import type { SceneActor } from '../actor/scene-actor'
import { decorationDepths } from '../engine/depths'
import { onLateLetters } from '../engine/late-font'
import { replaceTextFixed } from '../engine/pixel-text'
import type { BaseScene } from '../scenes/base-scene'
import { hasName } from './whose-names'

const NAME_COLOUR = '--px-text'
const TITLE_COLOURS = ['--px-blue', '--px-orange', '--px-green', '--px-yellow']

/**
 * The colour depends on nothing but the text, so a title keeps its colour whenever the label is
 * rebuilt. `>>> 0` makes the hash unsigned; a negative one would give a negative index. The title
 * `A` has the hash 65, and 65 % 4 = 1 picks `--px-orange`.
 */
function titleColour(title: string): string {
  let hash = 0
  for (const character of title) hash = (Math.imul(hash, 31) + character.codePointAt(0)!) >>> 0
  return TITLE_COLOURS[hash % TITLE_COLOURS.length]!
}

function addHiddenLabel(scene: BaseScene, text: string, colourToken: string): Phaser.GameObjects.Text {
  const label = addLabel(scene, text, colourToken).setDepth(decorationDepths.NAME_LABEL).setVisible(false)
  redrawWithLateLetters(label)
  return label
}

const redrawWithLateLetters = (label: Phaser.GameObjects.Text): void =>
  onLateLetters(label.text, () => {
    // The label may be destroyed before the letters arrive. The text is read at this moment, so a
    // rename in the meantime is kept.
    if (label.active) centreOnPixels(replaceTextFixed(label, label.text))
  })

export function showLabels(actor: SceneActor): void {
  if (actor.scene && hasName(actor)) actor.nameLabel = addHiddenLabel(actor.scene, actor.name, NAME_COLOUR)
  // Must follow the name label, without which no title is shown. It also refreshes the visibility,
  // which the new labels need because they start hidden.
  showTitle(actor)
}

export function showTitle(actor: SceneActor): void {
  const { scene, title, nameLabel } = actor
  // Makes the function usable for a changed title as well: the old label goes first, and an empty
  // title leaves null.
  actor.titleLabel?.destroy()
  actor.titleLabel = scene && title && nameLabel ? addHiddenLabel(scene, title, titleColour(title)) : null
  scene?.nameLabels.refreshVisibility()
}

export function renameLabel({ nameLabel, name }: SceneActor): void {
  if (!nameLabel) return
  centreOnPixels(replaceTextFixed(nameLabel, name))
  // The new name may contain letters that the old one did not wait for.
  redrawWithLateLetters(nameLabel)
}

export function removeLabels(actor: SceneActor): void {
  actor.nameLabel?.destroy()
  actor.titleLabel?.destroy()
  // `renameLabel` and `refreshActorLabelStyles` skip labels that are null, so they can still be
  // called afterwards.
  actor.nameLabel = null
  actor.titleLabel = null
}

export function refreshActorLabelStyles({ scene, nameLabel, titleLabel, title }: SceneActor): void {
  if (scene && nameLabel) restyleLabel(scene, nameLabel, NAME_COLOUR)
  if (scene && titleLabel && title) restyleLabel(scene, titleLabel, titleColour(title))
}
