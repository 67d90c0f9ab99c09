/** The state of the furniture editor: moves, undo and saves. The event stream brings the result of a save. */
import { computed, shallowReactive, watch } from 'vue'
import { getFurnitureLayout, type HomeRoom, type PiecePosition } from '@/app/api/furniture'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { watchScreen } from '@/app/sending/untouched-screen'
import { reportError } from '@/app/telemetry/crash-reports'
import { useGameStore } from '@/game/core/stores/game-store'
import { createLatestLoad } from '@/game/core/stores/latest-load'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useRequestFeedback } from '@/game/shared/messages/request-feedback'
import type { FurnitureEditorModel } from '../layout-model'
import { type LayoutError, validateFurnitureLayout } from '../layout-rules'
import { absolutePiecePosition, copyPositions, countMovedPieces, type Positions, positionsOf } from '../pieces'
import { keepMoves, takeUpMoves } from './kept-moves'
import { decodeLayoutImages, type LayoutImages } from './layout-drawing'
import { fetchFurnitureLayout, saveFurnitureLayout, StillPending } from './layout-requests'
import { layoutErrorText, saveErrorText } from './layout-words'
import { centerDecorationOnSupport, snapFurniturePosition } from './snapping'

interface EditorState {
  model: FurnitureEditorModel | null
  images: LayoutImages
  positions: Positions // as edited; never changed in place
  undoStack: Positions[]
  room: HomeRoom
  selected: string | null
  loading: boolean
  saving: boolean
  loadError: string
  saveError: string
  stale: boolean // the home has changed since it was loaded, which locks the editor
  ruleError: LayoutError | null // why the latest move was refused, or 'changed' if `stale`
}

export type LayoutEditor = ReturnType<typeof useLayoutEditor>

const UNDO_STEPS = 50

const idsOf = (pieces: readonly { id: string }[] = []) => JSON.stringify(pieces.map(({ id }) => id).sort())

export function useLayoutEditor() {
  const [game, { pushToast }] = [useGameStore(), useNotifyStore()]
  const state = shallowReactive<EditorState>({
    model: null,
    images: {},
    positions: {},
    undoStack: [],
    room: 'shared',
    selected: null,
    loading: true,
    saving: false,
    loadError: '',
    saveError: '',
    stale: false,
    ruleError: null,
  })
  const set = (changes: Partial<EditorState>): void => void Object.assign(state, changes)
  const dirty = computed(() => !!state.model && countMovedPieces(state.positions, state.model.positions) > 0)
  const locked = computed(() => state.saving || state.stale)
  const home = createLatestLoad()
  let resident = '' // the resident whose home was loaded
  const sent: Positions[] = [] // positions of each save, newest last; a save that seemed lost may still take effect
  let onceConfirmed: (() => void) | null = null // called if the latest save is confirmed after `save` gave up waiting

  // The home according to the event stream. It may change while the player edits.
  const liveIds = computed(() => idsOf(game.housing?.furniture))
  const liveLayout = computed(() => game.housing?.furniture_layout)

  const hasOtherPieces = () =>
    !!state.model && liveIds.value !== idsOf([...state.model.pieces, ...state.model.untouched])
  const hasOtherUnit = () => !!state.model && !!liveLayout.value && liveLayout.value.unit_id !== state.model.unit_id
  const hasNewerLayout = () =>
    !!state.model && !hasOtherUnit() && (liveLayout.value?.revision ?? -1) > state.model.revision

  function staleIf(changed: boolean): void {
    if (changed) set({ stale: true, ruleError: 'changed' })
  }
  watch(liveIds, () => staleIf(hasOtherPieces()))
  watch([() => liveLayout.value?.unit_id, () => liveLayout.value?.revision], followHome)

  /** Locks the editor if the home was changed elsewhere. Accepts a newer layout that this editor itself has saved. */
  async function followHome(): Promise<void> {
    if (state.saving) return
    staleIf(hasOtherUnit())
    if (!hasNewerLayout()) return
    if (!sent.length) return staleIf(true)
    // oxlint-disable-next-line loaders/reads -- checks whether a save took effect; the home's next change repeats it
    const stored = await getFurnitureLayout(resident).catch(() => null)
    if (!stored || state.saving || !hasNewerLayout()) return
    const stands = positionsOf(stored.furniture ?? [])
    const own = sent.filter((positions) => !countMovedPieces(positions, stands)).at(-1)
    if (own) goOnFrom(own, stored.furniture_layout?.revision)
    else staleIf(true)
  }

  function goOnFrom(positions: Positions, revision = 0): void {
    const { model } = state
    if (model) set({ model: { ...model, positions, revision: Math.max(revision, model.revision) } })
    if (positions !== sent.at(-1)) return
    state.saveError = ''
    onceConfirmed?.()
    onceConfirmed = null
  }

  /** Moves a piece if the rules allow it. With `goesOn`, this continues the previous move, and is undone with it. */
  function applyMove(id: string, position: PiecePosition, goesOn = false): void {
    const { model, positions, undoStack } = state
    if (!model || locked.value) return
    const candidate = { ...positions, [id]: position }
    state.ruleError = validateFurnitureLayout(model, candidate)
    if (state.ruleError || !countMovedPieces(candidate, positions)) return
    const undoable = goesOn ? undoStack : [...undoStack, positions].slice(-UNDO_STEPS)
    set({ positions: candidate, undoStack: undoable, saveError: '' })
  }

  const discard = () => set({ positions: state.model?.positions ?? {}, undoStack: [] })

  // Stores unsaved moves for the editor's next visit. During a load, and after a failed one, the positions have been
  // reset: storing them would delete the moves.
  watch(
    () => (state.loading || state.loadError ? null : { model: state.model, positions: state.positions }),
    (shown) => shown?.model && keepMoves(resident, shown.model, shown.positions),
    { flush: 'sync' }, // the editor may be unmounted right after a move
  )

  async function load(): Promise<void> {
    if (state.saving) return
    resident = game.currentRoleId ?? ''
    state.saveError = ''
    const landing = home.load(fetchHome, showHome, load)
    discard() // otherwise, the editor would ask about unsaved changes when the player leaves it after a failed load
    await landing
  }

  async function fetchHome() {
    const idsBefore = liveIds.value
    const model = await fetchFurnitureLayout(resident)
    const images = await decodeLayoutImages(model.scene.images)
    const broken = validateFurnitureLayout(model, model.positions)
    if (broken) throw new Error(`Invalid furniture layout: ${broken}`)
    return { model, images, idsBefore }
  }

  function showHome({ model, images, idsBefore }: Awaited<ReturnType<typeof fetchHome>>): void {
    const room = model.scene.rooms.shared ? 'shared' : 'bedroom'
    const positions = takeUpMoves(resident, model)
    const undoStack = countMovedPieces(positions, model.positions) ? [model.positions] : []
    set({ model, images, room, positions, undoStack, selected: null, stale: false, ruleError: null })
    // The event stream's list of pieces may be older than this response. It counts only if it changed during the load.
    staleIf(hasNewerLayout() || (liveIds.value !== idsBefore && hasOtherPieces()))
  }

  watch(home.loading, (loading) => set({ loading }), { flush: 'sync' })
  watch(home.error, tellLoadError, { flush: 'sync' })

  function tellLoadError(error: unknown): void {
    if (error) reportError(error, { stage: 'furniture_layout_load', errorClass: 'bug' })
    state.loadError = error ? actionErrorText(error, translate('dossier.layout.loading')) : ''
  }

  const tell = useRequestFeedback((text, isGood) => {
    if (!isGood) state.saveError = text
    else if (text) pushToast({ text, tone: 'green' })
  })

  /** Returns whether the save succeeded. After a success, runs `next` if the player has not used the screen since. */
  async function save(next = () => {}): Promise<boolean> {
    if (!state.model || !dirty.value || locked.value) return false
    const { unit_id, revision, untouched } = state.model
    const positions = copyPositions(state.positions)
    sent.push(positions)
    onceConfirmed = null
    set({ saving: true, saveError: '' })
    const all = copyPositions({ ...positionsOf(untouched), ...positions })
    const successText = translate('dossier.layout.saved')
    const isUntouched = watchScreen()
    const sending = saveFurnitureLayout(game, { role_id: resident, unit_id, revision, positions: all })
    const isSaved = await tell(sending, {
      action: 'dossier.layout.save',
      called: 'chrome.api.arrange_home',
      successText,
      done() {
        state.saving = false
        goOnFrom(positions, liveLayout.value?.revision)
      },
      next,
      failed(error) {
        state.saveError = saveErrorText(error)
        if (!(error instanceof StillPending)) return
        onceConfirmed = () => {
          pushToast({ text: successText, tone: 'green' })
          if (isUntouched()) next()
        }
      },
    })
    state.saving = false
    await followHome()
    // If an earlier save takes effect late, the backend refuses this one as `changed`. The text for `changed` asks the
    // player to reload. Here, it is enough to save again, so a general text replaces it.
    if (!state.stale && state.saveError === layoutErrorText('changed')) state.saveError = layoutErrorText('')
    return isSaved
  }

  return {
    state,
    dirty,
    locked,
    load,
    save,
    discard,
    applyMove,
    showRoom: (room: HomeRoom) => set({ room, selected: null, ruleError: state.stale ? 'changed' : null }),
    select(id: string | null): void {
      const isOwn = id === null || state.model?.pieces.some((piece) => piece.id === id && piece.editable)
      if (!locked.value && isOwn) set({ selected: id, ruleError: null })
    },
    nudge(dx: number, dy: number, goesOn?: boolean): void {
      const { model, positions, selected } = state
      if (!model || !selected) return
      const { x, y } = absolutePiecePosition(selected, positions)
      applyMove(selected, snapFurniturePosition(model, positions, selected, { x: x + dx, y: y + dy }, false), goesOn)
    },
    chooseSupport(supportId: string): void {
      const { model, selected } = state
      if (model && selected) applyMove(selected, centerDecorationOnSupport(model, selected, supportId))
    },
    undo(): void {
      const positions = state.undoStack.at(-1)
      if (positions) set({ positions, undoStack: state.undoStack.slice(0, -1), ruleError: null, saveError: '' })
    },
  }
}
