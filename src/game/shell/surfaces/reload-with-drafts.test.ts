import { expect, test, vi } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { openFreshPage, takeUpDrafts } from './reload-with-drafts'

test('what was typed comes along to the fresh page, for the same resident, and once', async () => {
  const { game, answers } = await enterScriptedWorld()
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  const text = game.playerDrafts.bind('chat', { text: '' }).field('text')
  answers['/index.html'] = () => ({})
  const readAfterReload = (currentRoleId = game.currentRoleId) => {
    game.playerDrafts.clear()
    takeUpDrafts({ ...game, currentRoleId })
    return text.value
  }

  for (const [reader, read] of [
    ['mei', 'Are you home?'],
    ['bo', ''],
  ]) {
    text.value = 'Are you home?'
    await openFreshPage()
    expect([readAfterReload(reader), readAfterReload()]).toEqual([read, ''])
  }
  expect(reload).toHaveBeenCalledTimes(2)
})
