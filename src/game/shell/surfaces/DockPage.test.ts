import { expect, test } from 'vitest'
import { openGame } from '../testing/open-game'

test('a phone app that is missing from the config still shows the header with its Back button', async () => {
  const { screen, snapshot } = await openGame({}, 'role_id=mei&surface=phone&phone=jobs')
  await snapshot()
  expect(screen.get('h2').text()).toBe('Phone')
  expect(screen.find('[aria-label=Back]').exists()).toBe(true)
})
