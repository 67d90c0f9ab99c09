/** Judges a wish: did the city carry it out as often as the player wanted, and was the player told the truth? */
import type { PressHere } from './carry-out-wish'
import type { Wish } from './wishes'

/** A result as the player reads it. */
export type Word = 'done' | 'failed' | 'unknown'

interface Outcome {
  wish: Wish
  presses: PressHere[]
  news: Word[]
  done: number
  wasSentTwice: boolean // the browser repeated a request: a refusal may be the answer to the second one
  canTell: boolean // at the end, the page can find out what was done
}

export function judge({ wish, presses, news, done, wasSentTwice, canTell }: Outcome): string[] {
  const defects: string[] = []
  const expect = (isSo: boolean, defect: string) => void (isSo || defects.push(defect))
  const asEchoes = wasSentTwice && !wish.keepsId && !wish.isRepeatable ? 1 : 0
  const pressGroups = wish.keepsId ? groupPresses(presses, wish.keepsId) : presses.map((press) => [press])
  expect(done <= pressGroups.length + asEchoes, 'done too often')
  const toldDone = pressGroups.filter((group) => group.some(({ told }) => told.includes('done')))
  // The next check needs presses in one tab, over 2 s apart. Otherwise the client may take the success of another press
  // for that of the latest one.
  const isOneByOne = presses.every(
    ({ at, page }, index) =>
      !index || (at - presses[index - 1]!.at > 2000 && page.tab.storage === presses[0]!.page.tab.storage),
  )
  expect(
    !wish.keepsId || wish.isRepeatable || !isOneByOne || done >= toldDone.length,
    'reported as done, but only an earlier one was',
  )

  const isDone = done > 0 || presses.some((press) => press.isDone)
  // without presses by the next player, who can't change the first player's data
  const own = presses.filter(({ player }) => player === presses[0]?.player)
  const words = [...own.flatMap(({ told }) => told.slice(-1)), ...news]
  expect(isDone || !words.includes('done'), 'reported as done, but not done')
  // If the browser repeated a request, "failed" is accepted where the page can't check, or the player pressed again.
  const isEcho = wasSentTwice && (wish.isHidden || !canTell || presses.length > 1)
  for (const { isDone: isOwnDone, told, sent, mustLook, mustSend, mustWait } of presses) {
    expect(!isOwnDone || told.at(-1) !== 'failed' || Boolean(isEcho), 'reported as failed, but done')
    expect(!mustLook || sent === 0, 'sent again, though the page can see that it was done')
    expect(!mustSend || sent > 0, 'not sent, though it should be')
    expect(!mustWait || sent === 0, 'sent again, though the city could not be reached')
  }
  // If the city's answer said why the request failed, the player has read that, and needs no other result.
  const saysWhy = presses.some(({ heard }) => heard !== null && heard.status >= 500 && heard.words)
  expect(
    words.at(-1) !== 'unknown' || !canTell || saysWhy || Boolean(wish.isHidden),
    'result never reported, though the page can see it',
  )
  return defects
}

/** Groups presses by request id. A player's tab or browser keeps the same id until the result is known. */
function groupPresses(presses: PressHere[], keptBy: NonNullable<Wish['keepsId']>): PressHere[][] {
  const holderOf = ({ page }: PressHere) => ({ tab: page.tab.storage, browser: localStorage })[keptBy]
  const pressGroups: PressHere[][] = []
  for (const [index, press] of presses.entries()) {
    const endedAt = Math.max(0, ...presses.map((one) => (one.endedAt <= press.at ? one.endedAt : 0)))
    const isOpen = (one: PressHere) =>
      one.at >= endedAt && holderOf(one) === holderOf(press) && one.player === press.player
    const earlier = presses.slice(0, index).find(isOpen)
    const group = earlier && pressGroups.find((one) => one.includes(earlier))
    if (group) group.push(press)
    else pressGroups.push([press])
  }
  return pressGroups
}
