import { afterEach, expect, test } from 'vitest'
import { openFakeShell } from '../testing/fake-shell'
import { absoluteUrl, nativeBuildNumber, nativeClientHeaders, nativeServer, rememberNativeBuild } from './shell'

const leaveShell = () => Object.assign(globalThis, { webkit: undefined, androidBridge: undefined })
afterEach(leaveShell)

test('on the web, URLs stay relative and requests send no app build number', () => {
  expect(absoluteUrl('/assets/x.png')).toBe('/assets/x.png')
  expect(nativeClientHeaders()).toEqual({})
  expect(nativeServer).toThrow('nativeServer 只在原生 App 里可用')
  expect(nativeBuildNumber).toThrow('nativeBuildNumber 只在原生 App 里可用')
})

test('in the native app, paths resolve to the game server, and requests send the app build number', () => {
  openFakeShell({ platform: 'android' })
  const { origin } = nativeServer()
  expect(['/assets/x.png', '//elsewhere/x.png', 'https://elsewhere/x.png'].map(absoluteUrl)).toEqual([
    `${origin}/assets/x.png`,
    '//elsewhere/x.png',
    'https://elsewhere/x.png',
  ])
  expect(nativeClientHeaders).toThrow('尚未完成 initNativeApp')
  rememberNativeBuild('41')
  expect(nativeClientHeaders()).toEqual({ 'X-KQR-Client': 'android/41' })
  expect(nativeBuildNumber()).toBe(41)
  for (const build of ['0', '4a', '']) {
    rememberNativeBuild(build)
    expect(nativeBuildNumber).toThrow('原生 build 号必须是正整数')
  }
})
