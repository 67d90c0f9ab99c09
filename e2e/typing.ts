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

/** Goes on where the cursor stands. */
export async function typeOn(page: Page, text: string): Promise<void> {
  const [, finished = '', word = ''] = /^(.*[\s.])?(.*)$/s.exec(text) ?? []
  if (finished) await page.keyboard.insertText(finished)
  if (word) await compose(page, word)
}

/** In place of what stands there. Secrets and numbers are typed without an open word. */
export async function typeInto(field: Locator, text: string): Promise<void> {
  const page = field.page()
  const isComposed = await field.evaluate(
    (element) => navigator.maxTouchPoints > 0 && !/^(password|number|tel)$/.test(element.getAttribute('type') ?? ''),
  )
  if (!isComposed) return field.fill(text)
  await field.fill('')
  await field.focus()
  await typeOn(page, text)
}

/** The keyboard's own Send. It is meant for the page, though a word is open. */
export async function pressKeyboardsSend(page: Page): Promise<void> {
  const key = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13 }
  const keyboard = await keyboardOf(page)
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'char', text: '\r', ...key })
  await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key })
}
