import { expect, test, vi } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { leaveDrafts, takeUpDrafts } from './reload-with-drafts'

test('what was typed comes along to the fresh page, for the same resident, and once', async () => {
  const { game } = await enterScriptedWorld()
  const text = game.playerDrafts.bind('chat', { text: '' }).field('text')
  const readAfterReload = (currentRoleId = game.currentRoleId) => {
    game.playerDrafts.clear()
    takeUpDrafts({ ...game, currentRoleId })
    return text.value
  }

  takeUpDrafts(game)
  for (const [reader, read] of [
    ['mei', 'Are you home?'],
    ['bo', ''],
  ]) {
    text.value = 'Are you home?'
    leaveDrafts(game)
    expect([readAfterReload(reader), readAfterReload()]).toEqual([read, ''])
  }

  text.value = 'Sent, once the browser had gone back to this page'
  leaveDrafts(game)
  text.value = ''
  leaveDrafts(game)
  expect(readAfterReload()).toBe('')

  text.value = 'Patience'
  leaveDrafts(game)
  game.playerDrafts.clear()
  vi.resetModules()
  const nextPage = await import('./reload-with-drafts')
  nextPage.leaveDrafts(game) // loaded anew before its world was there
  expect(readAfterReload()).toBe('Patience')
})
