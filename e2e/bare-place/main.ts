/** For a benchmark, the smallest page that shows a place: the engine, and one picture that the address names. */
import * as Phaser from 'phaser'

class Place extends Phaser.Scene {
  preload(): void {
    this.load.image('place', location.search.slice(1))
  }

  create(): void {
    this.add.image(0, 0, 'place').setOrigin(0)
    Object.assign(document.body, { game }) // tells the benchmark that the next frame shows the picture
  }
}

const game = new Phaser.Game({
  type: Phaser.WEBGL,
  width: innerWidth,
  height: innerHeight,
  render: { pixelArt: true },
  audio: { noAudio: true },
  banner: false,
  scene: Place,
})
