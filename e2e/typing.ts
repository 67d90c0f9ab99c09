/**
 * Types as players do. A phone's keyboard keeps the last word open, as a composition, until a space, a full stop or the
 * end of typing. When players press Send, it is usually still open.
 */
import type { CDPSession, Locator, Page } from 'playwright-core'

const keyboards = new WeakMap<Page, Promise<CDPSession>>()

async function keyboardOf(page: Page): Promise<CDPSession> {
  const keyboard = keyboards.get(page) ?? page.context().newCDPSession(page)
  keyboards.set(page, keyboard)
  return keyboard
}

/** Sets the open word. In Chinese, these are the typed letters, such as "nihao", until the player picks a word. */
export async function compose(page: Page, word: string): Promise<void> {
  const end = { selectionStart: word.length, selectionEnd: word.length }
  await (await keyboardOf(page)).send('Input.imeSetComposition', { text: word, ...end })
}

/** Whether the keyboard keeps the last word open: only on phones, and not in fields for passwords or numbers. */
const leavesWordOpen = (page: Page) =>
  page.evaluate(() => {
    const type = document.activeElement?.getAttribute('type') ?? ''
    return navigator.maxTouchPoints > 0 && !/^(password|number|tel)$/.test(type)
  })

/** Types at the cursor. On a phone, this replaces the open word. */
export async function typeOn(page: Page, text: string): Promise<void> {
  const end = (await leavesWordOpen(page)) ? text.search(/[^\s.]*$/) : text.length
  if (end > 0) await page.keyboard.insertText(text.slice(0, end))
  if (end < text.length) await compose(page, text.slice(end))
}

export async function typeInto(field: Locator, text: string): Promise<void> {
  await field.fill('') // which also focuses it
  await typeOn(field.page(), text)
}

/** Presses Send on the phone's keyboard. The page must react to it, although a word is open. */
export async function pressKeyboardsSend(page: Page): Promise<void> {
  const key = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13 }
  const keyboard = await keyboardOf(page)
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'char', text: '\r', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key })
}
