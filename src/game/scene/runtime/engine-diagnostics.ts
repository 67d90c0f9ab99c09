/** What a crash report says of the engine. */
import type * as Phaser from 'phaser'
import type { GameHost } from '../engine/game-host'
import { rendererName, webglOf } from '../engine/renderer'
import { textureBytes, toMegabytes } from './texture-budget'

const megabytesOf = (sizes: number[]): number => toMegabytes(sizes.reduce((sum, size) => sum + size, 0))

function readGpuMemoryStats(game: Phaser.Game) {
  const framebuffers = webglOf(game)?.glFramebufferWrappers.map(({ width, height, attachments }) => {
    const hasDepthOrStencil = attachments.length > 1
    return width * height * (hasDepthOrStencil ? 8 : 4)
  })
  const textures = game.textures.getTextureKeys().map((key) => textureBytes(game.textures.get(key)))
  return {
    framebuffer_count: framebuffers?.length ?? null,
    framebuffer_mb: framebuffers ? megabytesOf(framebuffers) : null,
    texture_count: textures.length,
    texture_mb: megabytesOf(textures),
  }
}

export const engineDiagnostics = ({ game, bootPhase, loopHealth }: GameHost) => ({
  renderer: rendererName(game),
  boot_phase: bootPhase(),
  ...loopHealth(),
  ...readGpuMemoryStats(game),
  canvas_size: `${game.canvas.width}x${game.canvas.height}`,
  context_lost: webglOf(game)?.contextLost ?? null,
})
