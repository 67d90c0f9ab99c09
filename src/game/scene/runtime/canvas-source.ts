/*
 * Gathers what the scene reads and calls from the game, config and UI stores and the desktop zoom
 * into one object. State is exposed through getters, so each read gives the store's present value
 * and a Vue watcher that reads through them notices changes; a plain property would keep the value
 * from the moment of creation. Actions are handed over as they are. The stores are looked up when
 * `createCanvasSource` runs, so Pinia must be active by then.
 */
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { useDesktopZoom } from '@/ui-kit/layout/phone-zoom'
import type { SceneCanvasSource } from './scene-deps'

export function createCanvasSource(): SceneCanvasSource {
  const game = useGameStore()
  const config = useConfigStore()
  const ui = useUiStore()
  const zoom = useDesktopZoom()

  // prettier-ignore
  return {
    get currentRoleId() { return game.currentRoleId },
    // Null until a game state is loaded, as `viewerName` is blank until then.
    get committedScene() { return game.gameState?.scene ?? null },
    get viewerName() { return game.gameState?.role.basic_info.name ?? '' },
    get allRolePresences() { return game.allRolePresences },
    get allActors() { return game.allActors },
    get nameLabelPriorityRoleIds() { return game.nameLabelPriorityRoleIds },
    get rolePublicStatuses() { return game.rolePublicStatuses },
    get places() { return game.places },
    get sceneFarmState() { return game.sceneFarmState },
    get gameTime() { return game.gameTime },
    get weather() { return game.weather },

    get justHardReset() { return game.justHardReset },
    get hardResetRevision() { return game.hardResetRevision },
    clearJustHardReset: game.clearJustHardReset,
    resumePacketPlayback: game.resumePacketPlayback,
    pausePacketPlayback: game.pausePacketPlayback,
    isVisualLaneBusyFor: game.isVisualLaneBusyFor,
    registerSegmentPlayer: game.registerSegmentPlayer,
    get realtimeStatus() { return game.realtimeDebugState.status },
    get lastResyncAtMs() { return game.realtimeDebugState.lastResyncAtMs },
    // The scene passes only the trigger; `isDue` is set here for every such request.
    resyncForeground: (trigger) => void game.resyncForeground(trigger, { isDue: true }),

    placeToScene: config.placeToScene,
    sceneToPlaceIds: config.sceneToPlaceIds,
    // A resident's presence wins over an entry in `allActors`. Null means that neither knows the
    // id.
    getActorPlaceId: (id) => game.allRolePresences[id]?.location.place_id ?? game.allActors[id]?.place_id ?? null,
    recordSceneDialogue: game.recordSceneDialogue,
    recordSceneArrival: game.recordSceneArrival,
    isRoleBlocked: game.isRoleBlocked,

    get uiScale() { return zoom.value },
    get isWideLayout() { return ui.isWideLayout },
    stageSelector: '.fishtank__stage', // in the shell's CityView.vue; without it, a tap on a resident opens nothing
    allowCameraZoom: true,
    get canOpenPeek() { return ui.isSceneCanvasActive },
    get peekRoleId() { return ui.peek.roleId },
    openPeek: ui.openScenePeekForRole,
    openPet(actorId) {
      // Compares the actor's id, not the cat's own `id`. Without a role or cats, or for somebody
      // else's pet, nothing opens.
      if (game.role?.cats?.some((cat) => cat.actor_id === actorId)) void ui.openAssets('home')
    },
    closePeek: ui.closePeek,
  }
}
