/** Whether the city did what was wished as often as it was, and whether the player was told the truth. */
import type { PressHere } from './course'
import type { Wish } from './wishes'

/** What a player reads, the latest word last. */
export type Word = 'done' | 'failed' | 'unknown'

interface Outcome {
  wish: Wish
  presses: PressHere[]
  news: Word[]
  done: number
  wasSentTwice: boolean // by the browser: so a refusal may be the echo of it
  canTell: boolean // in the end, the page could have found out
}

export function judge({ wish, presses, news, done, wasSentTwice, canTell }: Outcome): string[] {
  const faults: string[] = []
  const expect = (isSo: boolean, fault: string) => void (isSo || faults.push(fault))
  const asEchoes = wasSentTwice && !wish.keepsId && !wish.isRepeatable ? 1 : 0
  const matters = wish.keepsId ? mattersIn(presses, wish.keepsId) : presses.map((press) => [press])
  expect(done <= matters.length + asEchoes, 'done too often')
  const toldDone = matters.filter((matter) => matter.some(({ told }) => told.includes('done')))
  // The city's clock tells whole seconds, and one tab may see what another has done.
  const isOneByOne = presses.every(
    ({ at, page }, index) =>
      !index || (at - presses[index - 1]!.at > 2000 && page.tab.storage === presses[0]!.page.tab.storage),
  )
  expect(
    !wish.keepsId || wish.isRepeatable || !isOneByOne || done >= toldDone.length,
    'told as done, but only an earlier one was',
  )

  const isDone = done > 0 || presses.some((press) => press.isDone)
  const own = presses.filter(({ player }) => player === presses[0]?.player) // what is not the next player's is not there for them
  const words = [...own.flatMap(({ told }) => told.slice(-1)), ...news]
  expect(isDone || !words.includes('done'), 'told as done, but not done')
  // The refusal of the second, and nobody can look, or has waited for it.
  const isEcho = wasSentTwice && (wish.isHidden || !canTell || presses.length > 1)
  for (const { isDone: isOwnDone, told, sent, mustLook, mustSend, mustWait } of presses) {
    expect(!isOwnDone || told.at(-1) !== 'failed' || Boolean(isEcho), 'told as failed, but done')
    expect(!mustLook || sent === 0, 'sent again, though it can be seen')
    expect(!mustSend || sent > 0, 'not sent, though it should be')
    expect(!mustWait || sent === 0, 'sent again, though the city could not be reached')
  }
  const saysWhy = presses.some(({ heard }) => heard !== null && heard.status >= 500 && heard.words) // and that still holds
  expect(
    words.at(-1) !== 'unknown' || !canTell || saysWhy || Boolean(wish.isHidden),
    'never told, though it can be seen',
  )
  return faults
}

/** One id goes with all presses until an answer has ended it, as far as the page, the tab or the browser holds it. */
function mattersIn(presses: PressHere[], keptBy: NonNullable<Wish['keepsId']>): PressHere[][] {
  const holderOf = ({ page }: PressHere) => ({ tab: page.tab.storage, browser: localStorage })[keptBy]
  const matters: PressHere[][] = []
  for (const [index, press] of presses.entries()) {
    const endedAt = Math.max(0, ...presses.map((one) => (one.endedAt <= press.at ? one.endedAt : 0)))
    const isOpen = (one: PressHere) =>
      one.at >= endedAt && holderOf(one) === holderOf(press) && one.player === press.player
    const earlier = presses.slice(0, index).find(isOpen)
    const matter = earlier && matters.find((one) => one.includes(earlier))
    if (matter) matter.push(press)
    else matters.push([press])
  }
  return matters
}
