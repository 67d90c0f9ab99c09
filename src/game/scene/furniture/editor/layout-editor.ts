/** Rearranging a home: the moves, their undoing, and the save that the world has to confirm. */
import { computed, onScopeDispose, shallowReactive, watch } from 'vue'
import { getFurnitureLayout, type HomeRoom, type PiecePosition } from '@/app/api/furniture'
import { capitalized } from '@/app/format/capitalized'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { announce } from '@/app/sending/news'
import { Unanswered } from '@/app/sending/unanswered'
import { reportError } from '@/app/telemetry/crash-reports'
import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import type { FurnitureEditorModel } from '../layout-model'
import { type LayoutError, validateFurnitureLayout } from '../layout-rules'
import { absolutePiecePosition, copyPositions, countMovedPieces, type Positions, positionsOf } from '../pieces'
import { keepMoves, takeUpMoves } from './kept-moves'
import { decodeLayoutImages, type LayoutImages } from './layout-drawing'
import { loadFurnitureLayout, saveFurnitureLayout } from './layout-requests'
import { saveErrorText } from './layout-words'
import { centerDecorationOnSupport, snapFurniturePosition } from './snapping'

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
  let loading = new AbortController() // the load that counts
  let isOpen = true // once it isn't, the house tells what becomes of a save
  onScopeDispose(() => {
    isOpen = false
    loading.abort()
  })
  let resident = '' // whose home was loaded
  const sent: Positions[] = [] // by every save, the latest last: one may land long after it was given up
  let untold: Positions | null = null // the latest, until the player knows that it is saved

  // The live home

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
  watch([() => liveLayout.value?.unit_id, () => liveLayout.value?.revision, () => state.saving], followHome)

  async function followHome(): Promise<void> {
    if (state.saving) return
    staleIf(hasOtherUnit())
    if (!hasNewerLayout()) return
    const own = await findOwn().catch(() => undefined) // then nobody can tell
    if (own) tellSaved(own)
    else staleIf(own === null && !state.saving && hasNewerLayout())
  }

  /** The newer layout may be one of ours. Then whatever was moved since goes on from there. */
  async function findOwn(): Promise<Positions | null> {
    if (!sent.length) return null
    const { furniture_layout, furniture = [] } = await getFurnitureLayout(resident)
    const own = sent.filter((positions) => !countMovedPieces(positions, positionsOf(furniture))).at(-1) ?? null
    if (own) goOnFrom(own, furniture_layout?.revision)
    return own
  }

  function goOnFrom(positions: Positions, revision = 0): void {
    const { model } = state
    if (model) set({ model: { ...model, positions, revision: Math.max(revision, model.revision) } })
  }

  // Moves

  /** `goesOn`: part of the move before, and undone with it. */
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

  // While a layout is on its way or can't be had, the tab keeps what it has: the next one takes it up.
  watch(
    () => (state.loading || state.loadError ? null : { model: state.model, positions: state.positions }),
    (shown) => shown?.model && keepMoves(resident, shown.model, shown.positions),
    { flush: 'sync' }, // the editor may go at once
  )

  // The backend

  async function load(): Promise<void> {
    if (state.saving) return
    loading.abort()
    loading = new AbortController()
    const [{ signal }, idsBefore] = [loading, liveIds.value]
    set({ loading: true, loadError: '', saveError: '' })
    discard() // a load that fails must hold nobody back
    resident = game.currentRoleId ?? ''
    try {
      const model = await loadFurnitureLayout(resident)
      const images = await decodeLayoutImages(model.scene.images)
      if (signal.aborted) return
      const broken = validateFurnitureLayout(model, model.positions)
      if (broken) throw new Error(`Invalid furniture layout: ${broken}`)
      const room = model.scene.rooms.shared ? 'shared' : 'bedroom'
      const positions = takeUpMoves(resident, model)
      const undoStack = countMovedPieces(positions, model.positions) ? [model.positions] : []
      set({ model, images, room, positions, undoStack, selected: null, stale: false, ruleError: null })
      // The stream may be behind the answer: only what it has told since, or a higher revision, is news.
      staleIf(hasNewerLayout() || (liveIds.value !== idsBefore && hasOtherPieces()))
    } catch (error) {
      if (signal.aborted) return
      reportError(error, { stage: 'furniture_layout_load', errorClass: 'bug' })
      state.loadError = actionErrorText(error, translate('dossier.layout.loading'))
    }
    state.loading = false
  }

  // Saving

  /** Answers whether the world has it by now. What becomes of it later is told then, unless there is a newer save. */
  async function save(): Promise<boolean> {
    if (!state.model || !dirty.value || locked.value) return false
    const positions = copyPositions(state.positions)
    sent.push(positions)
    untold = positions
    set({ saving: true, saveError: '' })
    const isSaved = await follow(send(state.model, positions), {
      done() {
        tellSaved(positions)
        void followHome() // it may have been out of reach when the world told of it
      },
      failed: (error) => positions === untold && tellTrouble(saveErrorText(error)),
    })
    if (isSaved) goOnFrom(positions, liveLayout.value?.revision)
    state.saving = false
    return isSaved
  }

  async function send(model: FurnitureEditorModel, positions: Positions): Promise<void> {
    const { unit_id, revision, untouched } = model
    const all = copyPositions({ ...positionsOf(untouched), ...positions })
    try {
      await saveFurnitureLayout(game, { role_id: resident, unit_id, revision, positions: all })
    } catch (error) {
      if (error instanceof Unanswered || !hasNewerLayout()) throw error
      const own = await findOwn()
      if (!own || !state.model) throw error
      if (own !== positions) await send(state.model, positions) // an earlier save had landed and barred this one
    }
  }

  function tellSaved(positions: Positions): void {
    if (positions !== untold) return
    untold = null
    state.saveError = ''
    const text = translate('dossier.layout.saved')
    if (isOpen) pushToast({ text, tone: 'green' })
    else announce({ text, isGood: true })
  }

  function tellTrouble(text: string): void {
    const action = capitalized(translate('chrome.api.arrange_home'))
    if (isOpen) state.saveError = text
    else announce({ text: translate('common.news', { action, text }), isGood: false })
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
