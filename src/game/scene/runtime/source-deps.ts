/*
 * Wraps reads of the source in functions, so that scenes which hold on to the resulting object get
 * the value of the moment at each call. `satisfies` checks the members against `SceneDeps` but
 * lets callers see exactly which ones are present.
 */
import type { SceneCanvasSource, SceneDeps } from './scene-deps'

/** Those of a scene's dependencies that only read the source. */
export const depsFromSource = (source: SceneCanvasSource) =>
  ({
    placesGetter: () => source.places,
    getCurrentRoleId: () => source.currentRoleId,
    isRoleBlocked: (roleId) => source.isRoleBlocked(roleId),
    getNameLabelPriorityRoleIds: () => source.nameLabelPriorityRoleIds,
    getUiScale: () => source.uiScale,
    getIsWideLayout: () => source.isWideLayout,
    allowCameraZoom: source.allowCameraZoom,
    // A role without a public status gives null, not undefined.
    getRolePublicStatus: (roleId) => source.rolePublicStatuses[roleId] ?? null,
    getGameTimeNow: () => source.gameTime?.current_datetime ?? null,
    getSceneFarmState: () => source.sceneFarmState,
    onSceneDialogue: (line) => source.recordSceneDialogue(line),
    placeToScene: (placeId) => source.placeToScene(placeId),
    sceneToPlaceIds: (sceneKey) => source.sceneToPlaceIds(sceneKey),
    getActorPlaceId: (actorId) => source.getActorPlaceId(actorId),
    getAtmosphere: () => ({ time: source.gameTime?.modern_time ?? null, weather: source.weather }),
  }) satisfies Partial<SceneDeps>
