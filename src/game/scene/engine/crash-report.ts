/*
 * Collects facts about the engine for diagnostics: one function describes a mounted host together
 * with the city it shows, the other needs only the game and asks WebGL directly. Values that need
 * WebGL are null when the game has no WebGL renderer, which keeps them distinct from a real 0 or
 * false.
 */
import type * as Phaser from 'phaser'
import type { LiveCanvas } from '../runtime/live-canvas'
import type { GameHost } from './game-host'
import { textureBytes, toMegabytes } from './memory/map-textures'
import { rendererName, webglOf } from './renderer'

const megabytesOf = (sizes: number[]): number => toMegabytes(sizes.reduce((sum, size) => sum + size, 0))

function readGpuMemoryStats(game: Phaser.Game) {
  const framebuffers = webglOf(game)?.glFramebufferWrappers.map(({ width, height, attachments }) => {
    // The first attachment is the colour, at 4 bytes per pixel; a further one counts as 4 more. A
    // buffer of 1000 by 500 with both is thus estimated at 4,000,000 bytes.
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

type City = Pick<LiveCanvas, 'source' | 'registry' | 'runtime' | 'getActiveScene'>

/**
 * Without a host, the result is only `mounted: false`, and the city isn't read.
 */
export function engineDiagnostics(host: GameHost | null, city: City): Record<string, unknown> {
  if (!host) return { mounted: false }
  const { game, bootPhase, loopHealth } = host
  return {
    mounted: true,
    renderer: rendererName(game),
    boot_phase: bootPhase(),
    ...loopHealth(),
    ...readGpuMemoryStats(game),
    canvas_size: `${game.canvas.width}x${game.canvas.height}`,
    context_lost: webglOf(game)?.contextLost ?? null,
    active_scene: city.getActiveScene()?.mapKey ?? null,
    committed_scene: city.source.committedScene,
    registered_scenes: game.scene.getScenes(false).length,
    role_actors: city.registry.roleActors().length,
    realtime_status: city.source.realtimeStatus,
    lanes: city.runtime.controller.laneState(),
  }
}

/**
 * Reading the facts has a side effect: `getError` clears the error it returns, so a second call
 * may no longer show it. The framebuffer status describes whichever framebuffer is bound at that
 * moment.
 */
export function rendererFacts(game: Phaser.Game): Record<string, unknown> {
  const gl = webglOf(game)?.gl
  return {
    canvas_width: game.canvas.width,
    canvas_height: game.canvas.height,
    visibility: document.visibilityState,
    gl_error: gl?.getError() ?? null,
    gl_context_lost: gl?.isContextLost() ?? null,
    gl_max_texture_size: gl?.getParameter(gl.MAX_TEXTURE_SIZE) ?? null,
    gl_max_renderbuffer_size: gl?.getParameter(gl.MAX_RENDERBUFFER_SIZE) ?? null,
    gl_bound_framebuffer_status: gl?.checkFramebufferStatus(gl.FRAMEBUFFER) ?? null,
  }
}
