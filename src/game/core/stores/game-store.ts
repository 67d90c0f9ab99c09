import { defineStore } from 'pinia'
import { markRaw, shallowRef } from 'vue'
import { setReportScope } from '@/app/telemetry/crash-reports'
import type { SceneDialogue } from '../playback/beats'
import { createViewerStory } from '../story/viewer-story'
import { createRolePublicStatusStore } from '../world/public-statuses'
import { createSceneStream } from '../world/said-in-scene'
import { createWorldSnapshotState } from '../world/world-snapshot-state'
import { useBlocksStore } from './blocks-store'
import { useBulletinStore } from './bulletin-store'
import { useConfigStore } from './config-store'
import { forgetFailedLoads, repeatFailedLoads } from './failed-loads'
import { createConversations } from './game/conversations'
import { createLiveConnection } from './game/live-connection'
import { createPossessions } from './game/package-refresh'
import { createPlaybackReports } from './game/playback-reports'
import { createScenePlayback } from './game/scene-playback'
import { createWorldEvents } from './game/usage-events'
import { forgetLanguageLoads } from './language-loads'
import { type PlayerDrafts, createPlayerDrafts } from './player-drafts'

/**
 * The live world, as one of its residents sees it. The store connects the parts below, and each of them keeps its own
 * state.
 */
export const useGameStore = defineStore('game', () => {
  const config = useConfigStore()
  const blocks = useBlocksStore()
  const bulletins = useBulletinStore()

  const currentWorldId = shallowRef<string | null>(null)
  const currentRoleId = shallowRef<string | null>(null)
  const error = shallowRef<string | null>(null)
  const getWorldId = () => currentWorldId.value
  const getRoleId = () => currentRoleId.value

  const playerDrafts = markRaw(createPlayerDrafts())
  const conversations = createConversations()
  const sceneStream = createSceneStream()
  const statuses = createRolePublicStatusStore()

  const world = createWorldSnapshotState({
    getCurrentRoleId: getRoleId,
    getRolePublicStatus: statuses.statusOf,
    resolveJob: config.resolveHeldJob,
    sceneToPlaceIds: config.sceneToPlaceIds,
  })
  const { gameState, gameTime, modernTime, allRolePresences, allActors, ...views } = world.views

  const track = createWorldEvents({ worldId: getWorldId, roleId: getRoleId, gameTime: () => gameTime.value })

  const possessions = createPossessions({
    getRoleId,
    announcedDigest: world.announcedPackageDigest,
    heldDigest: world.heldPackageDigest,
    land: world.applyViewerPackage,
  })

  const story = createViewerStory({
    getRoleId,
    getGameTime: () => gameTime.value,
    getViewerStatus: () => statuses.statusOf(currentRoleId.value ?? ''),
    onEpochReset: () => live.requestHardResync('log-epoch-reset-required'),
    trackWorldEvent: track,
  })

  const playback = createScenePlayback({
    getRoleId,
    world,
    statuses,
    reports: createPlaybackReports({
      worldId: getWorldId,
      viewerId: getRoleId,
      viewerScene: () => gameState.value?.scene ?? null,
      canOperate: () => views.canOperate.value,
      actorKind: (id) => allActors.value[id]?.actor_kind ?? (allRolePresences.value[id] ? 'role' : 'unknown'),
      justHardReset: () => playback.lanes.justHardReset.value,
      lastResyncAtMs: () => live.session.debugState.lastResyncAtMs,
      track,
    }),
    requestHardResync: (reason, cause) => live.requestHardResync(reason, cause),
  })
  const { lanes } = playback

  const live = createLiveConnection({
    getWorldId,
    getRoleId,
    world,
    statuses,
    playback,
    story,
    checkPhone: conversations.checkViewerPhoneThread,
    onStoryEntries(delta) {
      if (currentWorldId.value) bulletins.reloadAfterAnnouncement(currentWorldId.value, delta)
    },
    onSnapshot(isNewEpoch) {
      if (isNewEpoch) config.refreshConfig()
      if (currentRoleId.value) void blocks.load(currentRoleId.value) // another device may have changed the list
      if (bulletins.worldId) void bulletins.load(bulletins.worldId) // announcements may have been missed
      repeatFailedLoads()
    },
    setError: (message) => (error.value = message),
    track,
  })

  /** Enters a world. Call `cleanup` before entering another. Returns whether the world has loaded and is still open. */
  async function initialize(worldId: string, roleId: string): Promise<boolean> {
    playerDrafts.openFor(`${worldId}:${roleId}`)
    currentWorldId.value = worldId
    currentRoleId.value = roleId
    void blocks.load(roleId)
    setReportScope({ worldId, roleId })
    live.start()
    return live.session.runInitialize(worldId, roleId, async (isCurrent) => {
      const isConnected = await live.session.connect(worldId, roleId, { quiet: true, prepared: config.loadConfig() })
      if (!isConnected || !isCurrent()) return false
      await config.loadConfig() // again, because the player may have changed the language meanwhile
      if (!isCurrent()) return false
      void story.startRoleLogs(roleId)
      return true
    })
  }

  /** Leaves the world and clears its data. The player's drafts stay. */
  function cleanup(): void {
    live.stop()
    playback.reset()
    statuses.reset()
    world.reset()
    possessions.stop()
    story.reset()
    sceneStream.reset()
    blocks.reset()
    bulletins.reset()
    conversations.reset()
    forgetFailedLoads()
    forgetLanguageLoads()
    currentRoleId.value = null
    currentWorldId.value = null
    setReportScope(null)
    error.value = null
  }

  function recordSceneDialogue(dialogue: Omit<SceneDialogue, 'audience'>): void {
    const { speaker_id: id } = dialogue
    const name = allRolePresences.value[id]?.name ?? allActors.value[id]?.display_name
    sceneStream.recordDialogue(dialogue, name, modernTime.value)
  }

  return {
    currentWorldId,
    currentRoleId,
    error,
    appVersionOutdated: live.appVersionOutdated,
    realtimeDebugState: live.session.debugState,
    initialize,
    cleanup,
    resyncForeground: live.session.resyncForeground,

    ...views,
    gameState,
    gameTime,
    modernTime,
    allRolePresences,
    allActors,
    rolePublicStatuses: statuses.statusByRole,

    feedStream: story.feedStream,
    feedBusyText: story.feedBusyText,
    feedActivityProgress: story.feedActivityProgress,
    feedOldestLoadedDay: story.feedOldestLoadedDay,
    feedEntryCount: story.feedEntryCount,
    hasMoreLogs: story.hasMoreLogs,
    logsLoading: story.logsLoading,
    logsRefreshing: story.logsRefreshing,
    logsError: story.logsError,
    logsLastUpdatedAt: story.logsLastUpdatedAt,
    loadMoreLogs: story.loadMoreLogs,
    loadLogDayForCurrentRole: story.loadLogDayForCurrentRole,
    refreshLogsNow: story.refreshLogsNow,

    registerSegmentPlayer: playback.registerSegmentPlayer,
    packetSeq: lanes.lastPacketSeq,
    justHardReset: lanes.justHardReset,
    hardResetRevision: lanes.hardResetRevision,
    clearJustHardReset: lanes.clearJustHardReset,
    resumePacketPlayback: lanes.resumePlayback,
    pausePacketPlayback: lanes.pausePlayback,
    isVisualLaneBusyFor: lanes.isLaneBusyFor,
    visualBacklogStats: lanes.backlogStats,

    sceneStream: sceneStream.entries,
    recordSceneDialogue,
    recordScenePlayerMessage: (text: string): void => sceneStream.recordPlayerMessage(text, modernTime.value),
    recordScenePlayerGift: (text: string): void => sceneStream.recordPlayerGift(text, modernTime.value),
    recordSceneArrival: (text: string): void => sceneStream.recordArrival(text, modernTime.value),

    packageRefreshDigest: possessions.packageRefreshDigest,
    packageRefreshError: possessions.packageRefreshError,
    retryPackageRefresh: possessions.retryPackageRefresh,
    registerConversationRefresh: conversations.registerConversationRefresh,
    notePlayerMessageSent: conversations.notePlayerMessageSent,
    playerDrafts,
    isRoleBlocked: blocks.isBlocked,
  }
})

export type GameStore = ReturnType<typeof useGameStore>

/** Binds a form to its draft, which is kept while the form is unmounted. */
export const bindPlayerDraft: PlayerDrafts['bind'] = (key, defaults) => useGameStore().playerDrafts.bind(key, defaults)
