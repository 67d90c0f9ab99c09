/** Rearranging a home: the moves, their undoing, and the save that the world has to confirm. */
import { computed, onScopeDispose, shallowReactive, watch } from 'vue'
import { actionErrorText } from '@/app/api/error-text'
import { type HomeRoom, type PiecePosition, putFurnitureLayout } from '@/app/api/home'
import { translate } from '@/app/messages/catalogue'
import { reportError } from '@/app/telemetry/crash-reports'
import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { decodeLayoutImages, type LayoutImages } from './layout-drawing'
import type { FurnitureEditorModel } from './layout-model'
import { awaitLayoutResult, loadFurnitureLayout } from './layout-requests'
import { type LayoutError, validateFurnitureLayout } from './layout-rules'
import { absolutePiecePosition, copyPositions, countMovedPieces, type Positions, positionsOf } from './pieces'
import { centerDecorationOnSupport, snapFurniturePosition } from './snapping'

/**
 * `shallowReactive` tracks only the fields themselves, so a change to `positions` or `undoStack`
 * in place would go unnoticed.
 */
interface EditorState {
  model: FurnitureEditorModel | null
  images: LayoutImages
  positions: Positions // as edited; replaced, never changed
  undoStack: Positions[] // newest last
  room: HomeRoom
  selected: string | null
  loading: boolean
  saving: boolean
  loadError: string
  saveError: string
  stale: boolean // the home has changed under the editor
  ruleError: LayoutError | null // why the last move was refused
}

export type LayoutEditor = ReturnType<typeof useLayoutEditor>

const UNDO_STEPS = 50

/**
 * Sorted, so that the same pieces in another order compare equal.
 */
const idsOf = (pieces: readonly { id: string }[] = []) => JSON.stringify(pieces.map(({ id }) => id).sort())

/**
 * Needs an active effect scope, whose end aborts the running work. Nothing is fetched until the
 * caller runs `load`.
 */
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
  // Measured against the last saved positions, not the undo stack: a piece that is moved away and
  // back leaves nothing to save.
  const dirty = computed(() => !!state.model && countMovedPieces(state.positions, state.model.positions) > 0)
  const locked = computed(() => state.saving || state.stale)
  let work = new AbortController() // the load or save whose outcome counts
  let sent: Positions[] = [] // by the saves since the last load: a late one may still land

  // Ends the load or save before. Its code still runs on after an await, so it must check its own
  // signal before it writes to the state.
  function begin(): AbortSignal {
    work.abort()
    work = new AbortController()
    return work.signal
  }
  onScopeDispose(() => work.abort())

  // The live home

  const liveIds = computed(() => idsOf(game.housing?.furniture))
  const liveLayout = computed(() => game.housing?.furniture_layout)

  // The live list includes the pieces that can't be moved. Without `untouched`, a home that has
  // some would look changed.
  const hasOtherPieces = () =>
    !!state.model && liveIds.value !== idsOf([...state.model.pieces, ...state.model.untouched])
  const hasOtherUnit = () => !!state.model && !!liveLayout.value && liveLayout.value.unit_id !== state.model.unit_id
  // Revisions are compared only within one unit. Without a live layout the revision counts as -1,
  // so nothing is newer.
  const hasNewerLayout = () =>
    !!state.model && !hasOtherUnit() && (liveLayout.value?.revision ?? -1) > state.model.revision

  function staleIf(changed: boolean): void {
    if (changed) set({ stale: true, ruleError: 'changed' })
  }
  watch(liveIds, () => staleIf(hasOtherPieces()))
  // While a save runs, `save` itself judges the new revision. `saving` is checked again after the
  // await because a save may have begun meanwhile. A null from `isNewerOurs` makes the home stale
  // only if the unit is another one.
  watch([() => liveLayout.value?.unit_id, () => liveLayout.value?.revision], async () => {
    if (state.saving) return
    const isOurs = await isNewerOurs()
    if (isOurs) pushToast({ text: translate('dossier.layout.saved'), tone: 'green' })
    else staleIf(!state.saving && (hasOtherUnit() || (isOurs === false && hasNewerLayout())))
  })

  /**
   * A save may have gone through though nobody said so: then the newer layout is the player's own, and whatever was moved
   * since goes on from there. Null when nobody can tell.
   */
  async function isNewerOurs(): Promise<boolean | null> {
    if (!sent.length || !hasNewerLayout()) return false
    // Borrowed, not begun: this check aborts nothing, but a load or save that starts meanwhile
    // makes its answer void.
    const { signal } = work
    const model = await loadFurnitureLayout(game.currentRoleId ?? '').catch(() => null)
    if (signal.aborted || !model) return null
    if (sent.every((positions) => countMovedPieces(positions, model.positions))) return false
    // `positions` stays as edited, so moves made after that save remain and count as unsaved
    // against the new model.
    set({ model, saveError: '' })
    return true
  }

  // Moves

  /** `goesOn`: part of the move before, and undone with it. */
  function applyMove(id: string, position: PiecePosition, goesOn = false): void {
    const { model, positions, undoStack } = state
    if (!model || locked.value) return
    const candidate = { ...positions, [id]: position }
    state.ruleError = validateFurnitureLayout(model, candidate)
    if (state.ruleError || !countMovedPieces(candidate, positions)) return
    // A move that goes on adds no entry, so three nudges, the last two with `goesOn`, are undone
    // in one step. Once there are 50 entries, a new one pushes out the oldest.
    const undoable = goesOn ? undoStack : [...undoStack, positions].slice(-UNDO_STEPS)
    set({ positions: candidate, undoStack: undoable, saveError: '' })
  }

  const discard = () => set({ positions: state.model?.positions ?? {}, undoStack: [] })

  // The backend

  async function load(): Promise<void> {
    if (state.saving) return
    const [signal, idsBefore] = [begin(), liveIds.value]
    discard()
    sent = []
    set({ loading: true, loadError: '', saveError: '' })
    try {
      const model = await loadFurnitureLayout(game.currentRoleId ?? '')
      const images = await decodeLayoutImages(model.scene.images)
      if (signal.aborted) return
      // `applyMove` judges the whole layout, so a fault that is there from the start would refuse
      // moves of other pieces as well.
      const broken = validateFurnitureLayout(model, model.positions)
      if (broken) throw new Error(`Invalid furniture layout: ${broken}`)
      const room = model.scene.rooms.shared ? 'shared' : 'bedroom'
      set({ model, images, room, positions: model.positions, selected: null, stale: false, ruleError: null })
      // The stream may be behind the answer: only what it has told since, or a higher revision, is news.
      staleIf(hasNewerLayout() || (liveIds.value !== idsBefore && hasOtherPieces()))
    } catch (error) {
      if (signal.aborted) return
      reportError(error, { stage: 'furniture_layout_load', errorClass: 'bug' })
      state.loadError = actionErrorText(error, translate('dossier.layout.loading'))
    }
    state.loading = false
  }

  /** True once the world has it. */
  async function save(): Promise<boolean> {
    const [{ model, positions }, role_id] = [state, game.currentRoleId]
    if (!model || !role_id || !dirty.value || locked.value) return false
    const signal = begin()
    // Noted before the request goes out: its answer may get lost though the save lands, and
    // `isNewerOurs` must then know these positions.
    sent.push(positions)
    set({ saving: true, saveError: '' })
    const { unit_id, revision } = model
    // Null means done, a string is the complaint to show. Pieces that can't be moved are sent
    // along where they were, and `revision` names the layout that the moves started from.
    const answer = await putFurnitureLayout({
      unit_id,
      revision,
      positions: copyPositions({ ...positionsOf(model.untouched), ...positions }),
      role_id,
    }).then(
      ({ action_id }) => awaitLayoutResult(game, role_id, action_id, signal),
      (error) => actionErrorText(error, translate('dossier.layout.save')),
    )
    const isOurs = answer !== null && (await isNewerOurs())
    if (signal.aborted) return false
    // Must come before the retry, which `locked` would otherwise refuse.
    state.saving = false
    // Say the editor holds revision 4, an earlier save without an answer became 5, and this one is
    // refused. `isNewerOurs` takes over 5, the later moves still differ from it, and they are sent
    // again on top of 5. If this very save had landed, nothing is dirty and it counts as done.
    if (isOurs && dirty.value) return save() // an earlier save had landed and barred this one
    if (answer !== null && !isOurs) {
      state.saveError = isOurs === null ? translate('common.error_network') : answer
      staleIf(hasOtherUnit() || (isOurs === false && hasNewerLayout()) || hasOtherPieces())
      return false
    }
    // The saved positions become the base for `dirty` and `discard`, and undo can't go back behind
    // them.
    set({ model: { ...model, positions, revision: liveLayout.value?.revision ?? revision }, undoStack: [] })
    return true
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
    // On a support, a piece's position is relative to it, so the step is added to the absolute
    // one. Snapping is off, or a small step away from a wall could be pulled back.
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
