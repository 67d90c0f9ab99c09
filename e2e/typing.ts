/**
 * Types as players do. A phone's keyboard holds the last word open, as a composition, until a space, a full stop or its
 * closing: whoever presses Send has rarely closed it.
 */
import type { CDPSession, Locator, Page } from 'playwright-core'

const keyboards = new WeakMap<Page, Promise<CDPSession>>()

async function keyboardOf(page: Page): Promise<CDPSession> {
  const keyboard = keyboards.get(page) ?? page.context().newCDPSession(page)
  keyboards.set(page, keyboard)
  return keyboard
}

/** The word that is being typed; an input method shows it before one has been picked. */
export async function compose(page: Page, word: string): Promise<void> {
  const end = { selectionStart: word.length, selectionEnd: word.length }
  await (await keyboardOf(page)).send('Input.imeSetComposition', { text: word, ...end })
}

/** Secrets and numbers have no open word, and neither has a desk's keyboard. */
const leavesWordOpen = (page: Page) =>
  page.evaluate(() => {
    const type = document.activeElement?.getAttribute('type') ?? ''
    return navigator.maxTouchPoints > 0 && !/^(password|number|tel)$/.test(type)
  })

/** Goes on where the cursor stands; on a phone, in place of the open word. */
export async function typeOn(page: Page, text: string): Promise<void> {
  const end = (await leavesWordOpen(page)) ? text.search(/[^\s.]*$/) : text.length
  if (end > 0) await page.keyboard.insertText(text.slice(0, end))
  if (end < text.length) await compose(page, text.slice(end))
}

/** In place of what stands there. */
export async function typeInto(field: Locator, text: string): Promise<void> {
  await field.fill('') // which also focuses it
  await typeOn(field.page(), text)
}

/** The keyboard's own Send. It is meant for the page, though a word is open. */
export async function pressKeyboardsSend(page: Page): Promise<void> {
  const key = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13 }
  const keyboard = await keyboardOf(page)
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'char', text: '\r', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key })
}
