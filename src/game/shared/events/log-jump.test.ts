import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import { useLogJump } from './log-jump'

const event = { group: 'work', text: 'A first day', day_number: 1, time_label: '09:00', log_jump: {} }

test.each<[string, (leave: () => void) => void, string]>([
  ['then opens the log', () => {}, 'opened'],
  ['is dropped if the player has left the page', (leave) => leave(), 'dropped'],
])('a jump to a log entry waits until the log is loaded, and %s', async (_, meanwhile, outcome) => {
  const { answers, enter } = await openScriptedWorld()
  const recentLogs = answers['/game/logs/recent']!
  let loaded = () => {}
  answers['/game/logs/recent'] = async (query) => {
    await new Promise<void>((resolve) => (loaded = resolve))
    return recentLogs(query)
  }
  await enter()
  const open = vi.spyOn(useUiStore(), 'openLogJump').mockImplementation(() => {})
  const scope = effectScope()
  const jumped = scope.run(useLogJump)!.jump(event)
  meanwhile(() => scope.stop())
  answers['/game/logs/recent'] = recentLogs
  loaded()
  await wait()
  expect([await jumped, open.mock.calls.length]).toEqual([outcome, outcome === 'opened' ? 1 : 0])
})
