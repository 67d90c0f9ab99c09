/** The types of tables that have an entry for each thing a body can do. */
import type { StandingBody } from '@/game/core/playback/beats'

export type BodyAction = StandingBody['action']

type Having<Body, Action> = Body extends { action: infer Own } ? (Action extends Own ? Body : never) : never

/** A table with the keys of this one can be called with `table[body.action](body)`. */
export type Bodies = { [Action in BodyAction]: Having<StandingBody, Action> }

export type BodyOf<Action extends BodyAction> = Bodies[Action]
