/** The wire format of the event stream: envelopes, their cursors, and the seven kinds of change they carry. */
import type { VisualPacket } from '../playback/packets'
import type { LogCard, LogEntry } from '../story/log-records'
import type {
  ClockState,
  FarmState,
  FurnitureItem,
  Housing,
  PlaceRuntime,
  RoleCore,
  RolePhoneState,
  RolePublicStatus,
  StockMarketState,
  TopologyPlace,
} from '../world/records'
import type { AttributeEffects } from '../world/role-details'
import { isNonEmptySystemText, isSystemText } from '../world/texts-in-two-languages'
import { type JsonObject, isAbsent, isFilledText, isObject, isWhole } from './json-checks'
import { unpackText } from './packed-text'

/** A position in the world's sequence of changes; positions of two epochs cannot be compared. */
export interface StreamCursor {
  epoch: string
  /**
   * a whole number from 0 up
   */
  seq: number
}

export interface EnvelopeRoute {
  world_id: string
  broadcast: boolean
  role_ids: string[]
  scenes: string[]
}

export type EnvelopeKind = 'state' | 'visual' | 'furniture' | 'scene_state' | 'clock' | 'log_delta' | 'log_resync'

export interface RealtimeEnvelope {
  protocol_version: number
  cursor: StreamCursor
  prev: StreamCursor | null // cursor of the envelope or snapshot that was sent before this one
  tick_marker: string // step of the world's simulation; a later step has a greater string
  kind: EnvelopeKind
  route: EnvelopeRoute
  /**
   * base64 of gzipped JSON, or null if there is no payload; parsing the envelope checks only that
   * it is a string
   */
  payload_gz: string | null
}

/**
 * Maps each part's name to its payload. The key types and `StatePartUpdate` derive from this, so a
 * new part counts as keyed unless `UnkeyedPart` names it, and `IS_KEYED` does not compile until it
 * lists the part.
 */
export interface StateParts {
  role_core: RoleCore
  role_attributes: AttributeEffects
  role_public_status: RolePublicStatus
  role_phone: RolePhoneState
  role_housing: Housing
  weather: { weather: string }
  market: StockMarketState
  story_flags: { story_flags: string[] }
  place_counts: { place_counts: Record<string, number> }
  farm: FarmState
  place_runtime: PlaceRuntime
  place_topology: TopologyPlace
}

/**
 * Parts that exist once per world and thus have no key; they can be replaced but not removed.
 */
type UnkeyedPart = 'weather' | 'market' | 'story_flags' | 'place_counts'
type KeyedPart = Exclude<keyof StateParts, UnkeyedPart>

/**
 * Each mapped type is indexed by its own keys, which gives a union with one member per part. So a
 * check of `part` also narrows `payload`; a single member with two independent unions would allow
 * a farm with the payload of a market.
 */
export type StatePartUpdate =
  | { [Part in KeyedPart]: { part: Part; operation: 'replace'; key: string; payload: StateParts[Part] } }[KeyedPart]
  | { [Part in KeyedPart]: { part: Part; operation: 'remove'; key: string; payload: null } }[KeyedPart]
  | { [Part in UnkeyedPart]: { part: Part; operation: 'replace'; key: null; payload: StateParts[Part] } }[UnkeyedPart]

/** Replaces all the furniture of one place. */
export interface FurnitureUpdate {
  place_id: string
  furniture: FurnitureItem[]
}

/** Tells the client to fetch a scene's state, for example because the resident has entered that scene. */
export interface SceneStateSignal {
  world_id: string
  scene: string
}

export interface LogDelta {
  role_id: string
  after_record_entry_id: number
  through_record_entry_id: number
  card_upserts: LogCard[]
  entries: LogEntry[]
}

export const isCursor = (value: unknown): value is StreamCursor =>
  isObject(value) && isFilledText(value.epoch) && isWhole(value.seq)

/**
 * Cursors are parsed into separate objects, so `===` on them would not find equal positions.
 */
export const sameCursor = (a: StreamCursor, b: StreamCursor): boolean => a.epoch === b.epoch && a.seq === b.seq

/**
 * A set drops duplicates: ['a', 'a'] gives size 1 but length 2 and fails. An empty list passes,
 * which the defaults of a route rely on.
 */
const isIdList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every(isFilledText) && new Set(value).size === value.length

/** Returns the route with its defaults, or null if it is invalid. It must either be a broadcast or name receivers. */
export function normalizeEnvelopeRoute(value: unknown): EnvelopeRoute | null {
  if (!isObject(value) || !isFilledText(value.world_id)) return null
  // `??` replaces only null and undefined. Wrong values such as 'yes' or 0 stay as they are and
  // fail the type checks below.
  const broadcast = value.broadcast ?? false
  const roleIds = value.role_ids ?? []
  const scenes = value.scenes ?? []
  if (typeof broadcast !== 'boolean' || !isIdList(roleIds) || !isIdList(scenes)) return null
  const namesSomebody = roleIds.length + scenes.length > 0
  // Equal means both or neither. With `broadcast` false and scenes ['park'] this compares false
  // with true, so the route passes.
  if (broadcast === namesSomebody) return null
  return { world_id: value.world_id, broadcast, role_ids: roleIds, scenes }
}

/**
 * `satisfies` makes the compiler refuse a missing or misspelt kind, which a plain list would not
 * do for a missing one. The set holds `unknown` so that unchecked values can be looked up.
 */
const KINDS = new Set<unknown>(
  Object.keys({
    state: true,
    visual: true,
    furniture: true,
    scene_state: true,
    clock: true,
    log_delta: true,
    log_resync: true,
  } satisfies Record<EnvelopeKind, true>),
)
const isKind = (value: unknown): value is EnvelopeKind => KINDS.has(value)

/**
 * Returns null as soon as one field is invalid. The result is built from the known fields only, so
 * additional ones are dropped instead of refused. The payload stays packed, and the version is not
 * compared with a supported one.
 */
export function parseRealtimeEnvelope(value: unknown): RealtimeEnvelope | null {
  if (!isObject(value)) return null
  const { protocol_version, cursor, tick_marker, kind } = value
  const prev = value.prev ?? null
  const payload_gz = value.payload_gz ?? null
  if (!isWhole(protocol_version, 1) || !isCursor(cursor) || !isFilledText(tick_marker) || !isKind(kind)) return null
  if ((prev !== null && !isCursor(prev)) || (payload_gz !== null && typeof payload_gz !== 'string')) return null
  const route = normalizeEnvelopeRoute(value.route)
  // An invalid route is null, and `&&` passes that on as the result.
  return route && { protocol_version, cursor, prev, tick_marker, kind, route, payload_gz }
}

/** Decodes a payload synchronously, so that no later update can overtake this one. */
export const decodeEnvelopePayload = (payload: string | null): unknown =>
  payload === null ? null : JSON.parse(unpackText(payload))

/**
 * Has three answers: true, false, and undefined for an unknown part. With a plain object, a name
 * such as 'constructor' would find an inherited property and look like a known part.
 */
const IS_KEYED = new Map<unknown, boolean>(
  Object.entries({
    role_core: true,
    role_attributes: true,
    role_public_status: true,
    role_phone: true,
    role_housing: true,
    farm: true,
    place_runtime: true,
    place_topology: true,
    weather: false,
    market: false,
    story_flags: false,
    place_counts: false,
  } satisfies Record<KeyedPart, true> & Record<UnkeyedPart, false>),
)

const isReason = (value: unknown): boolean => isAbsent(value) || isSystemText(value)

/**
 * A missing or null activity is valid and means that there is none; a present one needs both its
 * type and its description. Other fields of the status are not checked here.
 */
function isPublicStatus(status: JsonObject): boolean {
  const activity = status.active_activity
  return (
    isReason(status.process_busy_reason) &&
    isReason(status.call_block_reason) &&
    isReason(status.gesture_block_reason) &&
    (isAbsent(activity) ||
      (isObject(activity) && isFilledText(activity.activity_type) && isNonEmptySystemText(activity.description)))
  )
}

/**
 * Checks the frame of an update: part, operation and key must fit together. Only
 * `role_public_status` also has fields of its payload checked; for the other parts an object is
 * enough.
 */
function isStateUpdate(value: unknown): value is StatePartUpdate {
  if (!isObject(value)) return false
  const { part, operation, key, payload } = value
  const keyed = IS_KEYED.get(part)
  // The comparison with undefined matters, as false is the answer for a known part without a key.
  // Such a part needs an explicit null, so a missing key is refused.
  if (keyed === undefined || (keyed ? !isFilledText(key) : key !== null)) return false
  // `keyed` refuses the removal of weather, market, story flags and place counts.
  if (operation === 'remove') return keyed && payload === null
  if (operation !== 'replace' || !isObject(payload)) return false
  return part !== 'role_public_status' || isPublicStatus(payload)
}

export const validateStateUpdate = (value: unknown): StatePartUpdate | null => (isStateUpdate(value) ? value : null)

const isVisualPacket = (value: unknown): value is VisualPacket =>
  isObject(value) && isFilledText(value.epoch) && isWhole(value.seq) && isFilledText(value.tick_marker)

/** Checks only the packet's header; playback checks the rest. */
export const validateVisualPacketHeader = (value: unknown): VisualPacket | null =>
  isVisualPacket(value) ? value : null

/**
 * The contents of `game_time` are not checked here.
 */
export const isClockState = (value: unknown): value is ClockState =>
  isObject(value) && isObject(value.game_time) && typeof value.paused === 'boolean'

const MOST_FURNITURE = 24

/**
 * `Number.isFinite` does not convert its argument, so the text '1' fails just like NaN and
 * Infinity.
 */
const isFurnitureItem = (value: unknown): value is FurnitureItem =>
  isObject(value) &&
  isFilledText(value.id) &&
  isFilledText(value.template_id) &&
  isObject(value.position) &&
  Number.isFinite(value.position.x) &&
  Number.isFinite(value.position.y) &&
  (isAbsent(value.position.supportId) || isFilledText(value.position.supportId))

/**
 * The length is tested before the pieces, so a list of 25 is refused without looking at them. An
 * empty list is valid and leaves the place without furniture.
 */
export const isFurnitureUpdate = (value: unknown): value is FurnitureUpdate =>
  isObject(value) &&
  isFilledText(value.place_id) &&
  Array.isArray(value.furniture) &&
  value.furniture.length <= MOST_FURNITURE &&
  value.furniture.every(isFurnitureItem)

/**
 * Both fields are known to exist by the time they are counted, so a count of 2 rules out
 * additional ones. This is stricter than for envelopes, where these are dropped.
 */
export const isSceneStateSignal = (value: unknown): value is SceneStateSignal =>
  isObject(value) && isFilledText(value.world_id) && isFilledText(value.scene) && Object.keys(value).length === 2

/**
 * The compiler refuses a misspelt role here but does not notice a missing one, so a new role must
 * be added by hand.
 */
const VIEWER_ROLES = new Set<unknown>(['initiator', 'participant', 'observer'] satisfies LogCard['viewer_role'][])

/**
 * The date only has to be a filled text; it is not parsed.
 */
const happenedAt = (value: JsonObject): boolean =>
  isObject(value.game_time) && isFilledText(value.game_time.current_datetime)

const isLogCard = (value: unknown): value is LogCard =>
  isObject(value) &&
  isFilledText(value.card_id) &&
  isFilledText(value.aggregate_id) &&
  isSystemText(value.title) &&
  VIEWER_ROLES.has(value.viewer_role) &&
  happenedAt(value)

/**
 * Entry ids start at 1, so a delta can use 0 as the position before the first entry. A standalone
 * entry carries an item; an event carries either a decision or a phase.
 */
function isLogEntry(value: unknown): value is LogEntry {
  if (!isObject(value) || !isWhole(value.record_entry_id, 1) || !isFilledText(value.card_id) || !happenedAt(value)) {
    return false
  }
  if (value.kind === 'standalone') return isObject(value.item)
  if (value.kind !== 'event' || !isFilledText(value.source_aggregate_id)) return false
  const { decision, phase, phase_id } = value
  // Null and undefined both count as absent. Without a phase, a filled `phase_id` is refused, but
  // an empty one is tolerated.
  if (isAbsent(phase)) return isObject(decision) && !isFilledText(phase_id)
  return isAbsent(decision) && isObject(phase) && isFilledText(phase_id)
}

/**
 * The order matters: the first position must be known to be a number before it serves as the lower
 * bound of the second. Equal positions pass, so 4 to 4 is valid and 2 to 1 is not. Both lists must
 * be present, though they may be empty, and one invalid card or entry refuses the whole delta.
 */
const isLogDelta = (value: unknown): value is LogDelta =>
  isObject(value) &&
  isFilledText(value.role_id) &&
  isWhole(value.after_record_entry_id) &&
  isWhole(value.through_record_entry_id, value.after_record_entry_id) &&
  Array.isArray(value.card_upserts) &&
  value.card_upserts.every(isLogCard) &&
  Array.isArray(value.entries) &&
  value.entries.every(isLogEntry)

export const validateLogDelta = (value: unknown): LogDelta | null => (isLogDelta(value) ? value : null)
