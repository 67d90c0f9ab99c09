import * as Phaser from 'phaser'

/** Runs one scene of the real engine in an element; the answer closes it. */
export function openStage(parent: HTMLElement, scene: Phaser.Scene, height: number): () => void {
  const game = new Phaser.Game({
    type: Phaser.AUTO,
    parent,
    width: parent.clientWidth,
    height,
    pixelArt: true,
    transparent: true,
    banner: false,
    audio: { noAudio: true },
    scene,
  })
  return () => game.destroy(true)
}
