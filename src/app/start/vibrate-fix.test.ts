import { expect, test } from 'vitest'
import { bindVibrate } from './vibrate-fix'

const callDetached = (vibrate: () => unknown) => vibrate()

test('a read-only navigator.vibrate becomes a bound function that can be replaced', () => {
  const prototype = {
    get vibrate() {
      return function (this: unknown) {
        return this
      }
    },
  }
  const navigator = Object.create(prototype)
  bindVibrate(navigator)
  expect(callDetached(navigator.vibrate)).toBe(navigator)
  navigator.vibrate = () => 'replaced'
  expect(navigator.vibrate()).toBe('replaced')
})

test.each([
  ['is missing', {}],
  ['is a plain method', Object.create({ vibrate: () => true })],
  ['cannot be changed', Object.defineProperty({}, 'vibrate', { get: () => () => true })],
])('navigator.vibrate is left unchanged when it %s', (_, navigator: object) => {
  const before = Object.getOwnPropertyDescriptor(navigator, 'vibrate')
  bindVibrate(navigator)
  expect(Object.getOwnPropertyDescriptor(navigator, 'vibrate')).toEqual(before)
})
