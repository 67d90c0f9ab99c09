/** Starts the game from its address: activates the role in its world, loads the world and fills the stores. */
import { nextTick, onMounted, onUnmounted, shallowReactive, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { completeRoleEntry } from '@/app/api/auth'
import { isLineLost, selectRoleWithRetry } from '@/app/api/select-role'
import { actionErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep, isAbortError, retryBudgetLeft, retryDelayFor } from '@/app/http/retry'
import { translate } from '@/app/messages/catalogue'
import { saveCommunityLinks } from '@/app/routes/community-links'
import { onOtherPlayer } from '@/app/session/ended-elsewhere'
import { checkForNewVersion } from '@/app/start/version-reload'
import { trackEvent } from '@/app/telemetry/analytics'
import { addBreadcrumb, reportError } from '@/app/telemetry/crash-reports'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'
import { isStaleVersion } from '@/game/core/stream/connection-failure'
import { useRoleStores } from '@/game/navigation/role-stores'
import { useUiStore } from '@/game/navigation/ui-store'
import { useGameAddress } from './game-address'

interface BootState {
  initialized: boolean // the latest boot has ended, successfully or with `error`
  error: string | null
  status: string // what the loading card says
}

interface Boot {
  world_id: string
  role_id: string
  startedAt: number // no retries later than a minute after this
  signal: AbortSignal
}

const setbackText = (failure: unknown): string =>
  translate(isLineLost(failure) ? 'chrome.boot.connection_lost_title' : 'chrome.boot.city_upgrading')

export function useGameBoot() {
  const [route, router] = [useRoute(), useRouter()]
  const { worldId, roleId } = useGameAddress()
  const [game, ui, bulletins, roleStores] = [useGameStore(), useUiStore(), useBulletinStore(), useRoleStores()]
  const { refreshConfig } = useConfigStore()
  const state = shallowReactive<BootState>({ initialized: false, error: null, status: '' })
  let controller = new AbortController() // cancels the newest boot when another one starts or the player leaves
  let isMounted = false
  let hasLostLine = false // the latest boot has failed because no answer came

  function restart(): AbortSignal {
    controller.abort()
    controller = new AbortController()
    Object.assign(state, { initialized: false, error: null, status: '' })
    hasLostLine = false
    return controller.signal
  }

  async function enterGame(): Promise<void> {
    if (!worldId.value) return void router.replace({ name: 'worlds' })
    if (!roleId.value) return void router.replace({ name: 'worldRoles', params: { worldId: worldId.value } })
    const boot = { world_id: worldId.value, role_id: roleId.value, startedAt: Date.now(), signal: restart() }
    for (let attempt = 0; ; attempt++) {
      try {
        return await tryToEnter(boot, attempt)
      } catch (error) {
        if (boot.signal.aborted || isAbortError(error)) return
        if (apiErrorOf(error)?.status === 428)
          return void router.replace({ name: 'survey', query: { redirect: route.fullPath } })
        const triesAgain = await waitForRetry(boot, attempt, error)
        if (boot.signal.aborted) return
        if (!triesAgain) return fail(boot, attempt, error)
      }
    }
  }

  async function tryToEnter({ world_id, role_id, startedAt, signal }: Boot, attempt: number): Promise<void> {
    state.status = translate('chrome.boot.activating')
    addBreadcrumb('boot', 'select role', { attempt })
    refreshConfig() // early, while the backend is still putting the resident into its world
    // The list of residents may have sent this request already, but a reload, a link or a new resident skips the list.
    const grant = await selectRoleWithRetry(role_id, {
      signal,
      retryStartedAtMs: startedAt,
      onRetry(_delay, _attempt, failure) {
        state.status = setbackText(failure)
        addBreadcrumb('boot', 'select role retry during deployment')
      },
    })
    if (!grant.world_id || !grant.role_id) throw new Error('The select-role response lacks the world or the resident')
    saveCommunityLinks(grant.world_id, { qr_url: grant.community_group_qr_url, link_url: grant.community_link_url })
    if (signal.aborted) return
    if (grant.world_id !== world_id || grant.role_id !== role_id) {
      const query = { ...route.query, role_id: grant.role_id }
      return void router.replace({ name: 'game', params: { worldId: grant.world_id }, query }) // starts a new boot
    }

    state.status = translate('chrome.boot.syncing_world')
    addBreadcrumb('boot', 'initialize world')
    const isConnected = await game.initialize(world_id, role_id)
    if (signal.aborted) return
    void bulletins.load(world_id)
    roleStores.bootForRole(role_id)
    Object.assign(state, { initialized: true, status: '' })
    if (!isConnected) return
    if (grant.needs_entry_confirmation)
      completeRoleEntry(role_id).catch(() => addBreadcrumb('boot', 'entry confirmation deferred', undefined, 'warning'))
    addBreadcrumb('boot', 'entered game')
    trackEvent('game.enter_succeeded', { world_id, role_id })
  }

  /** Waits before the next try, for example while the backend is being redeployed. Returns whether to try again. */
  async function waitForRetry({ startedAt, signal }: Boot, attempt: number, error: unknown): Promise<boolean> {
    const delay = retryDelayFor(error, attempt, startedAt)
    if (delay === null) return false
    game.cleanup()
    state.status = setbackText(error)
    await abortableSleep(delay, signal).catch(() => {}) // the caller checks `signal.aborted`
    return retryBudgetLeft(startedAt) > 0
  }

  function fail(boot: Boot, attempt: number, error: unknown): void {
    const request = apiErrorOf(error)
    const facts = { attempt, api_status: request?.status ?? null, api_error_code: request?.code ?? null }
    // The API client has already reported a failed request.
    if (request) addBreadcrumb('boot', 'enter game failed on api', facts, 'warning')
    else void reportEnterGameFailure(error, boot, attempt, state.status)
    const text = actionErrorText(error, translate('chrome.api.enter_game'))
    Object.assign(state, { initialized: true, error: text, status: '' })
    hasLostLine = isLineLost(error)
  }

  async function reenterGame(): Promise<void> {
    const signal = restart()
    game.cleanup()
    roleStores.reset()
    await nextTick() // the open view is unmounted now and saves its scroll position, which `ui.reset` must delete
    if (signal.aborted) return
    ui.reset()
    ui.syncFromRoute()
    await enterGame()
  }

  /** Opens the role list. The game is cleaned up only on unmount, so it can go on if that screen fails to load. */
  async function leaveToRoleSelect(): Promise<void> {
    const left = controller
    left.abort()
    try {
      await router.replace({ name: 'worldRoles', params: { worldId: worldId.value } })
    } finally {
      if (isMounted && route.name === 'game' && !state.initialized && controller === left) void reenterGame()
    }
  }

  /** When the device is online again, restarts a boot that got no answer, or that may be waiting for its next try. */
  function enterAtOnce(): void {
    const isWanted = !controller.signal.aborted // false if the player is just leaving the game
    if (isWanted && (!state.initialized || hasLostLine)) void reenterGame()
  }

  onOtherPlayer(leaveToRoleSelect)
  watch([worldId, roleId], () => route.name === 'game' && reenterGame())

  onMounted(() => {
    isMounted = true
    window.addEventListener('online', enterAtOnce)
    ui.bindRouter(router)
    void enterGame()
  })

  onUnmounted(() => {
    isMounted = false
    window.removeEventListener('online', enterAtOnce)
    controller.abort()
    ui.unbindRouter()
    game.cleanup()
    roleStores.reset()
    ui.reset()
  })

  return { state, reenterGame, leaveToRoleSelect }
}

/** Reports the failure, unless the page is older than its server: such a page is reloaded instead. */
async function reportEnterGameFailure(error: unknown, { world_id, role_id }: Boot, attempt: number, status: string) {
  if (isStaleVersion(error) || (await checkForNewVersion())) return
  reportError(error, {
    stage: 'enter_game',
    errorClass: 'bug',
    tags: { attempt, world_id, role_id },
    extra: { world_id, role_id, boot_stage: status },
  })
}
