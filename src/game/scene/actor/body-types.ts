import type { StandingBody } from '@/game/core/playback/beats'

export type BodyAction = StandingBody['action']

type Having<Body, Action> = Body extends { action: infer Own } ? (Action extends Own ? Body : never) : never

/** The body's type for each action. Lets a generic function call `table[action](body)` on a table of handlers. */
export type Bodies = { [Action in BodyAction]: Having<StandingBody, Action> }

export type BodyOf<Action extends BodyAction> = Bodies[Action]
