import { expect, test } from 'vitest'
import { ref } from 'vue'
import { createPlayerDrafts } from './player-drafts'

const message = { text: '', urgent: false }

test('a draft is shared by everyone who binds its key, and follows a key that changes', () => {
  const drafts = createPlayerDrafts()
  const target = ref('a')
  const followed = drafts.bind(() => `note:${target.value}`, { note: '' }).field('note')
  drafts.bind('note:b', { note: '' }).field('note').value = 'for b'
  expect(followed.value).toBe('')
  target.value = 'b'
  expect(followed.value).toBe('for b')
  drafts.clear()
  expect(followed.value).toBe('')
})

test('a reload is held off only while something is typed', () => {
  const drafts = createPlayerDrafts()
  const text = drafts.bind('message', message).field('text')
  text.value = 'Hello'
  expect(drafts.holdsInput()).toBe(true)
  text.value = ''
  expect(drafts.holdsInput()).toBe(false)
})

test('sending empties the form only when nothing was typed meanwhile', () => {
  const form = createPlayerDrafts().bind('message', message)
  const text = form.field('text')
  text.value = 'first'
  form.busy.value = true
  const first = form.capture()
  first.clear()
  expect(text.value).toBe('')

  text.value = 'second'
  const second = form.capture()
  text.value = 'second, and more'
  second.clear()
  second.finish()
  expect([text.value, form.busy.value]).toEqual(['second, and more', false])
  expect(second.value).toEqual({ text: 'second', urgent: false })
})

test.each([
  ['what was typed behind it stays', 'No', ['No ', 'No I mean yes'], 'I mean yes'],
  ['another text that begins alike stays whole', 'No', ['Nobody knows'], 'Nobody knows'],
  ['so does one that has taken its place', 'No', ['', 'No', 'No one knows'], 'No one knows'],
  ['Chinese has no blanks', '好', ['好你在哪'], '你在哪'],
  ['an input method writes letters first', 'ok', ['okni', 'ok你好'], '你好'],
])('a sent text leaves its field: %s', (_, sent, typed, left) => {
  const form = createPlayerDrafts().bind('message', message)
  const text = form.field('text')
  text.value = sent
  const takeOut = form.capture().textIn('text')
  for (const words of typed) text.value = words
  takeOut()
  expect(text.value).toBe(left)
})

test('a finished payment clears the form it came from, another one does not', () => {
  const drafts = createPlayerDrafts()
  const form = drafts.bind('pay', { amount: '' })
  const amount = form.field('amount')
  amount.value = '20'
  drafts.rememberPayment('p1', form.capture())
  drafts.finishPayment('p0', true)
  expect(amount.value).toBe('20')
  drafts.finishPayment('p1', true)
  expect(amount.value).toBe('')
})

test('what was typed comes along to a new page, also what is on its way, but not a payment', () => {
  const [drafts, ofNewPage] = [createPlayerDrafts(), createPlayerDrafts()]
  const forms = ['message', 'paid', 'on its way'].map((key) => drafts.bind(key, { text: '' }))
  for (const form of forms) form.field('text').value = 'Hello'
  drafts.rememberPayment('p1', forms[1]!.capture())
  forms[2]!.busy.value = true
  ofNewPage.unpack(drafts.pack())
  const texts = ['message', 'paid', 'on its way'].map((key) => ofNewPage.bind(key, { text: '' }).field('text').value)
  expect(texts).toEqual(['Hello', '', 'Hello'])
})

test('what was captured before the drafts were cleared no longer changes them', () => {
  const drafts = createPlayerDrafts()
  const form = drafts.bind('message', message)
  form.field('text').value = 'old role'
  const captured = form.capture()
  drafts.clear()
  form.field('text').value = 'new role'
  captured.set('text', 'late')
  captured.clear()
  captured.finish()
  expect(form.field('text').value).toBe('new role')
})
