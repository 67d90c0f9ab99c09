/** Runs the script of a pastime, step by step or all at once. */
import type { Life, Packet, Stage } from '../../ground/stage'
import type { Doing, Resident } from '../../memory'
import type { Pastime } from '../../texts/pastimes/pastime'
import { takeSpot } from '../moving/moves'
import { isScript, SCRIPTS } from './all'
import type { Play } from './play'

interface PlayingOut {
  /** Plays the script up to its next pause, and returns the length of this pause in game seconds. */
  goOn(): number
  /** Runs the rest of the script at once. Players see only its outcome, not the movements. */
  hurry(): void
}

export function playOut(
  { world, tell, refundInteractions }: Stage,
  me: Resident,
  doing: Doing,
  pastime: Pastime,
): PlayingOut {
  const stage: Stage = {
    world,
    refundInteractions,
    tell: (change, to) =>
      tell(
        play.hurried && change.kind === 'visual' ? { ...change, payload: withoutWaits(change.payload) } : change,
        to,
      ),
  }
  const play: Play = { stage, world, me, doing, pastime, card: me.story.cards[doing.card]!, hurried: false }
  const steps = runScript(play)
  return {
    goOn: () => steps.next().value ?? 1,
    hurry() {
      play.hurried = true
      while (!steps.next().done);
    },
  }
}

/** Plays the script. After a server restart, a short pastime's script isn't played again: it might buy things twice. */
function* runScript(play: Play): Life {
  const { stage, me, doing, pastime } = play
  const { script, played } = doing
  doing.played = true
  if (!script || !isScript(script) || (played && pastime.minutes)) yield* takeSpot(stage, me, pastime)
  else yield* SCRIPTS[script](play)
  doing.script = undefined
}

function withoutWaits({ playback, ...outcome }: Packet): Packet {
  if (playback?.kind !== 'independent') return outcome
  const tracks = Object.entries(playback.tracks).map(([id, beats]) => [
    id,
    beats.filter(({ body, dialogue, duration_ms }) => !body && !dialogue && !duration_ms),
  ])
  return { ...outcome, playback: { ...playback, tracks: Object.fromEntries(tracks) } }
}
