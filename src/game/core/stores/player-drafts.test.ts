import { expect, test } from 'vitest'
import { ref } from 'vue'
import { deliveredArgs } from '@/app/sending/after-reload'
import { createPlayerDrafts, type PlayerDrafts } from './player-drafts'

const message = { text: '', urgent: false }

test('forms with the same key share one draft; a form whose key changes shows the draft for its new key', () => {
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
  ['text typed after it stays', 'No', ['No ', 'No I mean yes'], 'I mean yes'],
  ['a different text that begins with the same letters stays complete', 'No', ['Nobody knows'], 'Nobody knows'],
  ['a new text typed after emptying the field stays complete', 'No', ['', 'No', 'No one knows'], 'No one knows'],
  ['Chinese text typed after it stays, though no space separates them', '好', ['好你在哪'], '你在哪'],
  ['text from a Chinese input method, which first inserts letters, stays', 'ok', ['okn', 'okni', 'ok你好'], '你好'],
  ['text typed directly after it, without a space, stays', 'Ok', ['Okt', 'Okth', 'Okth you'], 'th you'],
  [
    'it is removed even if the keyboard has corrected its last word',
    'I think im',
    ["I think I'm ", "I think I'm late"],
    'late',
  ],
  ['a longer word that replaced it by autocompletion stays complete', 'No', ['Nob', 'Nobody '], 'Nobody '],
])('removing a sent text from its field: %s', (_, sent, typed, left) => {
  const form = createPlayerDrafts().bind('message', message)
  const text = form.field('text')
  text.value = sent
  const { takeOut } = form.capture()
  for (const words of typed) text.value = words
  takeOut()
  expect(text.value).toBe(left)
})

test('each request removes only its own text from the draft, even after later edits', () => {
  const form = createPlayerDrafts().bind('message', message)
  const text = form.field('text')
  text.value = 'Where are you?'
  const arrived = form.capture()
  text.value = 'Where are you? I miss you'
  const neverLeft = form.capture()
  arrived.takeOut()
  expect(text.value).toBe('I miss you')
  text.value = 'I miss you so'
  neverLeft.takeOut()
  expect(text.value).toBe('so')
})

test('a draft is kept while the player views another resident, and its sent text is still removed', () => {
  const drafts = createPlayerDrafts()
  drafts.openFor('mei')
  const form = drafts.bind('message', message)
  const text = form.field('text')
  text.value = 'Hello'
  const sent = form.capture()
  text.value = 'Hello can we'
  drafts.openFor('finn')
  expect(text.value).toBe('')
  sent.takeOut()
  expect(text.value).toBe('')
  drafts.openFor('mei')
  expect(text.value).toBe('can we')
})

test('a reload restores the drafts for the same resident, without texts that were delivered since', () => {
  const formOn = (drafts: PlayerDrafts, key: string) => drafts.bind(key, { text: '', urgent: false })
  const textOn = (drafts: PlayerDrafts, key: string) => formOn(drafts, key).field('text')
  const pageOf = (residentKey: string) => {
    const drafts = createPlayerDrafts()
    drafts.openFor(residentKey)
    return drafts
  }
  const drafts = pageOf('finn')
  for (const key of ['sent', 'behind', 'other']) {
    textOn(drafts, key).value = key === 'other' ? 'Hell' : 'Hello'
    formOn(drafts, key).capture()
  }
  textOn(drafts, 'behind').value = 'Hello you'
  textOn(drafts, 'unsent').value = 'Hello, can we talk?'

  const next = pageOf('finn')
  textOn(next, 'new').value = 'Hello'
  expect(textOn(next, 'sent').value).toBe('Hello')
  deliveredArgs.push('finn', 'Hello')
  const texts = ['sent', 'behind', 'other', 'unsent', 'new'].map((key) => textOn(next, key).value)
  expect(texts).toEqual(['', 'you', 'Hell', 'Hello, can we talk?', 'Hello'])
  expect(textOn(pageOf('mei'), 'other').value).toBe('')
})

test('a request from before the drafts were cleared can no longer change them', () => {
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
