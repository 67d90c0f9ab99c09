/**
 * Mounts actors on a scene when their pictures have loaded. A mount is requested by playback, or because the world copy
 * has the actor in the scene ('committed'). An actor has at most one pending mount. A newer one replaces it, but
 * 'committed' never replaces 'playback' for the same scene and look.
 */
import type { StageActor, StagePoint, StageScene } from './stage'
import { inTime, LATE } from './waiting-for-pictures'

export type MountPriority = 'committed' | 'playback'

type MountCancellation =
  | 'generation_changed' // the caller no longer needs the mount
  | 'lower_priority'
  | 'actor_left'
  | 'superseded' // a newer mount has replaced this one, or the actor looks different now
  | 'scene_closed'
  | 'late' // the pictures took longer than playback waits

export type MountResult =
  | { cancelled: false; alreadyMounted: boolean; cancellationReason?: undefined }
  | { cancelled: true; alreadyMounted: false; cancellationReason: MountCancellation }

/** The type parameters stand for types of the scene, which the core must not import. */
interface MountOptions<Scene, Look, TextureOptions> {
  registerActorTexture(
    scene: Scene,
    appearance: Look,
    options: TextureOptions & { priority: MountPriority; isActive: () => boolean },
  ): Promise<unknown>
  textureOptions: TextureOptions
  resolveEntry(): StagePoint
  isActive?(): boolean
  priority?: MountPriority
}

interface PendingMount {
  scene: StageScene
  appearance: object | null
  priority: MountPriority
  isActive(): boolean
  hasLeft: boolean
  result: Promise<MountResult>
}

const pendingMounts = new WeakMap<StageActor, PendingMount>()

const cancelled = (cancellationReason: MountCancellation): MountResult => ({
  cancelled: true,
  alreadyMounted: false,
  cancellationReason,
})

export async function mountActorWithPriority<Actor extends StageActor, Scene extends StageScene, TextureOptions>(
  actor: Actor,
  scene: Scene,
  options: MountOptions<Scene, Actor['appearance'], TextureOptions>,
): Promise<MountResult> {
  const { isActive = () => true, priority = 'committed' } = options
  if (!isActive()) return cancelled('generation_changed')
  const other = pendingMounts.get(actor)
  if (other?.isActive() && other.scene === scene && other.appearance === actor.appearance) {
    if (other.priority === priority) {
      const result = await other.result
      return isActive() ? result : cancelled('generation_changed')
    }
    if (priority === 'committed') return cancelled('lower_priority')
  }
  let begin!: (result: Promise<MountResult>) => void
  const mount: PendingMount = {
    scene,
    appearance: actor.appearance,
    priority,
    isActive,
    hasLeft: false,
    result: new Promise((resolve) => {
      begin = resolve
    }),
  }
  pendingMounts.set(actor, mount)
  begin(carryOut(actor, scene, mount, options))
  return mount.result
}

async function carryOut<Actor extends StageActor, Scene extends StageScene, TextureOptions>(
  actor: Actor,
  scene: Scene,
  mount: PendingMount,
  { registerActorTexture, textureOptions, resolveEntry }: MountOptions<Scene, Actor['appearance'], TextureOptions>,
): Promise<MountResult> {
  const { priority } = mount
  const appearance: Actor['appearance'] = actor.appearance
  const isLatest = () => pendingMounts.get(actor) === mount && actor.appearance === appearance
  try {
    const isActive = () => mount.isActive() && isLatest()
    const pictures = registerActorTexture(scene, appearance, { ...textureOptions, priority, isActive })
    if (priority === 'playback' && (await inTime(pictures)) === LATE) return cancelled('late')
    await pictures.catch((error: unknown) => {
      if (mount.isActive() && isLatest()) throw error
    })
    if (!mount.isActive()) return cancelled('generation_changed')
    if (mount.hasLeft) return cancelled('actor_left')
    if (!isLatest()) return cancelled('superseded')
    if (scene.isShuttingDown) return cancelled('scene_closed')

    actor.syncTextureToAppearance()
    if (actor.scene === scene && actor.sprite) return { cancelled: false, alreadyMounted: true }
    if (actor.scene && actor.scene !== scene) detachActor(actor)
    actor.enterScene(scene, resolveEntry())
    return { cancelled: false, alreadyMounted: false }
  } finally {
    if (pendingMounts.get(actor) === mount) pendingMounts.delete(actor)
  }
}

/** Whether the actor is waiting for pictures, either to enter a scene or to change its pose there. */
export const isMountPending = (actor: StageActor): boolean => pendingMounts.get(actor)?.isActive() ?? false

export async function awaitPendingMount(actor: StageActor, scene: StageScene): Promise<void> {
  const mount = pendingMounts.get(actor)
  if (mount?.scene === scene && mount.isActive()) await mount.result
}

export function markActorLeft(actor: StageActor): void {
  const mount = pendingMounts.get(actor)
  if (mount) mount.hasLeft = true
  pendingMounts.delete(actor)
}

export function detachActor(actor: StageActor): void {
  markActorLeft(actor)
  actor.interruptCurrentBeat()
  actor.leaveScene()
}

const SUBJECTS = { segment: 'segment actor', group_step: 'group step actor' }

export class VisualActorMountError extends Error {
  override name = 'VisualActorMountError'
  constructor(
    playbackKind: keyof typeof SUBJECTS,
    readonly mountFailureReason: MountCancellation | 'missing_sprite' | 'actor_not_known',
    actorId: string,
    sceneKey: string,
    packetSeq: number,
  ) {
    super(
      `${SUBJECTS[playbackKind]} 挂载失败: reason=${mountFailureReason}, actor=${actorId}, scene=${sceneKey}, seq=${packetSeq}`,
    )
  }
}
