/** A player suggests a garment; the resident thinks about it, and decides. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { nameOf } from '../../catalogue/things/items'
import { HOUR, MINUTE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Account, Resident } from '../../memory'
import { ON_OUTFITS } from '../../texts/answers/to-gestures-and-notes'
import { spendInteractions, TERMS } from '../account/allowances'
import { isOutOfReach } from '../body/troubles'
import { newNumberIn } from '../money/ledger'
import type { Suggestion } from '../records'
import { tellCore } from '../shown/tell'
import { newId, openCard, remember, write } from '../story/story'
import { garmentsOf, wear } from '../things/wardrobe'
import { isRefunded } from './contact-state'
import { reply } from './messages'

type Outcome = EnumValue<'PlayerInteractionOutcome'>

const THINKING = MINUTE
/**
 * Counted from the moment of the suggestion, not from when the resident fell asleep or set off.
 */
const PATIENCE = 4 * HOUR
const GRUBBY = 50 // percent; the resident declines a garment that is less clean than this
const ANSWERS_KEPT = 20

/**
 * Has no texts for 'unavailable' and 'expired', because those end without a card or a reply.
 */
const ANSWERS: Record<keyof typeof ON_OUTFITS, Pair> = {
  accepted: say('{name} holds it up to the light, nods, and changes.', '{name}对着光看了看，点点头，换上了。'),
  declined: say('{name} sniffs at it. Not today.', '{name}拿起来闻了闻。今天还是算了。'),
  already_wearing: say('{name} had the same idea, and is wearing it already.', '{name}也是这么想的，已经穿在身上了。'),
}

/**
 * Takes the payment and stores the suggestion without an outcome; answerSuggestion decides it
 * later. The returned number identifies the suggestion to the client.
 */
export function suggest(stage: Stage, account: Account, me: Resident, garment: string, note: string): number {
  // The garment's template is stored with the suggestion, so it can still be named if the garment
  // leaves the bag before the answer.
  const held =
    garmentsOf(me).find(({ id }) => id === garment) ??
    refuse(409, 'This garment is not in the bag any more.', '这件衣服已经不在包里了。')
  // answerSuggestion looks only at the last suggestion, so an earlier open one would be left
  // waiting.
  if (me.suggestions.some(({ outcome }) => !outcome))
    refuse(409, 'Your last suggestion is still waiting for an answer.', '上一条建议还在等答复。')
  // Follows both refusals, so a suggestion that is turned away costs nothing.
  spendInteractions(account, TERMS.outfit_suggestion_cost)
  const action = newNumberIn(stage.world)
  const suggestion = {
    action,
    garment,
    item: held.template_id,
    note,
    at: stage.world.time,
    createdAt: new Date().toISOString(),
  }
  me.suggestions = [...me.suggestions, { ...suggestion, outcome: null }].slice(-ANSWERS_KEPT)
  tellCore(stage, me)
  return action
}

/**
 * Null means that the resident can't decide yet and the suggestion stays open. The order matters:
 * being out of reach ends it at once, while sleep or a walk merely delays it.
 */
function outcomeOf(me: Resident, { garment, at }: Suggestion, now: number): Outcome | null {
  if (isOutOfReach(me)) return 'unavailable'
  // For a suggestion made at 10:00, a resident who wakes at 12:00 still decides. One who sleeps on
  // lets it expire at 14:00.
  if (me.vitals.strain === 'sleep' || me.walk) return now >= at + PATIENCE ? 'expired' : null
  const held = me.bag.find(({ id }) => id === garment)
  // A worn garment is not found in the bag, so it is looked for on the body before it is given up
  // as unavailable.
  if (!held) return me.wearing.id === garment ? 'already_wearing' : 'unavailable'
  // A garment without a cleanliness value counts as 100. At 49 it is declined, at 50 accepted.
  return (held.cleanliness ?? 100) < GRUBBY ? 'declined' : 'accepted'
}

export function answerSuggestion(stage: Stage, me: Resident) {
  const { world } = stage
  const suggestion = me.suggestions.at(-1)
  if (!suggestion || suggestion.outcome || world.time < suggestion.at + THINKING) return
  // Storing null here changes nothing, and the next call asks again. Any other outcome closes the
  // suggestion, so the guard above stops a second answer or refund.
  const outcome = (suggestion.outcome = outcomeOf(me, suggestion, world.time))
  if (!outcome) return
  // Gives back what `suggest` charged and stops before any card or reply. Leaving here also
  // narrows the outcome to those that have texts in ANSWERS and ON_OUTFITS.
  if (isRefunded(outcome)) {
    stage.refundInteractions(me, TERMS.outfit_suggestion_cost)
    return tellCore(stage, me)
  }
  const words = { name: callName(me.name, world.locale), item: nameOf(suggestion.item), note: suggestion.note }
  const asked = suggestion.note
    ? say('The player suggests: {item}. “{note}”', '玩家推荐了{item}：“{note}”')
    : say('The player suggests: {item}.', '玩家推荐了{item}。')
  const title = say('What to wear', '穿什么好')
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  // Writes two lines, the player's suggestion and then the resident's decision. Both are filled
  // from the same words; the note is quoted only if there is one.
  write(stage, me, card, {
    phaseId: newId(world, 'phase'),
    phase: { kind: 'event', name: title },
    items: [asked, ANSWERS[outcome]].map((line) => ({ record_type: 'event_output', content: fill(line, words) })),
  })
  reply(stage, me, ON_OUTFITS[outcome])
  if (outcome !== 'accepted') return tellCore(stage, me)
  // The garment must be in the bag here: outcomeOf returns 'accepted' only after finding it there.
  wear(
    stage,
    me,
    me.bag.find(({ id }) => id === suggestion.garment)!,
  )
  remember(stage, me, {
    group: 'player',
    text: fill(say('Put on what you chose: {item}', '换上了你挑的{item}'), words),
  })
}
