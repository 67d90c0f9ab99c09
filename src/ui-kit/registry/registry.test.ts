import { describe, expect, test } from 'vitest'
import { filterAppsByFootprint, LAUNCHER_IDS } from './phone-apps'
import { phoneAppScreens } from './phone-screens'
import { resolveScreenContract } from './resolve-screen'
import { defineScreen, type ScreenEntry } from './screen-contract'
import { patternBlockSpec } from './screen-patterns'
import { findScreen, SCREEN_REGISTRY } from './screens'

const entry: ScreenEntry = {
  id: 'test.screen',
  label: 'a screen',
  area: 'tests',
  shell: 'primary',
  pattern: 'dashboard',
  navigationOwner: 'router',
  scrollOwner: 'its body',
}
// Builds an entry that the types would refuse.
const malformed = (field: string, value: unknown): ScreenEntry => Object.assign({ ...entry }, { [field]: value })

describe('defining a screen', () => {
  test('derives the chrome mode and the states from the shell and the state model', () => {
    expect(defineScreen(entry)).toMatchObject({ chromeMode: 'persistent', stateModel: 'static', states: ['normal'] })
    expect(defineScreen({ ...entry, shell: 'flow', stateModel: 'form' })).toMatchObject({
      chromeMode: 'standalone',
      states: ['normal', 'submitting', 'error', 'success'],
    })
  })

  test.each([
    ['shell', 'sheet', '未知页面 chromeMode: undefined'], // the chrome mode defaults to that of the shell
    ['pattern', 'grid', '未知页面 pattern: grid'],
    ['navigationOwner', 'nobody', '未知页面 navigationOwner: nobody'],
    ['stateModel', 'live', '未知页面 stateModel: live'],
    ['scrollMode', 'both', '未知页面 scrollMode: both'],
    ['modifiers', ['segmented', 'sorted'], '未知页面 modifier: sorted'],
    ['segments', [{ id: '', pattern: 'browse' }], '页面分段缺少有效 pattern: test.screen'],
    ['segments', [{ id: 'all', pattern: 'toString' }], '页面分段缺少有效 pattern: test.screen'],
  ])('refuses an invalid value for %s: %j', (field, value, message) => {
    expect(() => defineScreen(malformed(field, value))).toThrow(message)
  })
})

describe('the screen registry', () => {
  test('has unique screen ids, and a screen for every phone app except the launcher', () => {
    expect(new Set(SCREEN_REGISTRY.map(({ id }) => id)).size).toBe(SCREEN_REGISTRY.length)
    expect(LAUNCHER_IDS.filter((id) => !findScreen(`phone.${id}`))).toEqual(['home'])
  })

  test("drill-down screens keep the game's navigation bars, except the one shown before entering the game", () => {
    const without = SCREEN_REGISTRY.filter((s) => s.shell === 'drilldown' && s.chromeMode !== 'persistent')
    expect(without.map(({ id }) => id)).toEqual(['entry.world-roles'])
    expect(findScreen('assets.furniture-layout')?.chromeMode).toBe('standalone')
  })

  test('throws an error if a phone app has no screen', () => {
    expect(() => phoneAppScreens({})).toThrow('屏幕清单缺少手机 App: comms')
  })
})

describe('resolving the current screen', () => {
  test("a segment uses its own layout pattern instead of the screen's", () => {
    const resolved = resolveScreenContract('surface.role', 'memories')
    expect([resolved.pattern, resolved.screen.pattern]).toEqual(['timeline', 'dashboard'])
  })

  test('an empty segment name counts as no segment', () => {
    expect(resolveScreenContract('surface.recap', '').segment).toBeUndefined()
  })

  test.each<[string, string | undefined, string[], string]>([
    ['surface.role', undefined, [], '分段屏幕必须声明当前 segment: surface.role'],
    ['surface.recap', 'money', [], '非分段屏幕不允许 segment: surface.recap.money'],
    ['surface.role', 'money', [], '未知屏幕分段: surface.role.money'],
    ['surface.none', undefined, [], '未知玩家屏幕: surface.none'],
    ['surface.none', undefined, ['map.city', 'map.place'], '动态屏幕 surface.none 不在允许集合: map.city, map.place'],
    ['map.city', undefined, ['map.city', 'map.moon'], '动态屏幕允许集合包含未知屏幕: map.moon'],
    ['map.city', undefined, ['map.city', 'map.city', 'map.city'], '动态屏幕允许集合存在重复 ID: map.city, map.city'],
  ])('rejects an invalid combination: screen %s, segment %s, allowed screens %j', (id, segment, allowed, message) => {
    expect(() => resolveScreenContract(id, segment, allowed)).toThrow(new Error(message))
  })
})

test('a layout pattern accepts only its own blocks', () => {
  expect(patternBlockSpec('form', 'fields')).toMatchObject({ min: 1, max: 1 })
  expect(() => patternBlockSpec('form', 'hero')).toThrow('Pattern form 不允许区块 hero')
  expect(() => patternBlockSpec('poster', 'hero')).toThrow('未知页面 pattern: poster')
})

test('a phone app for an activity is listed once the resident has tried the activity, even with a count of 0', () => {
  const apps = [{ id: 'jobs' }, { id: 'bank', required_footprint: null }, { id: 'gacha', required_footprint: 'cards' }]
  expect(filterAppsByFootprint(apps, {}).map(({ id }) => id)).toEqual(['jobs', 'bank'])
  expect(filterAppsByFootprint(apps, { cards: 0 })).toHaveLength(3)
})
