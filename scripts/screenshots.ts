/** npm run screenshots: takes the README's pictures of the running game. */
import { mkdirSync } from 'node:fs'
import { drawPictures } from '../art/draw'
import { withBenchClient } from '../e2e/bench-client'

const FOLDER = 'docs'
const WIDE = { width: 1440, height: 900 }
const PHONE = { width: 375, height: 812 }

await drawPictures()
mkdirSync(FOLDER, { recursive: true })
await withBenchClient(async ({ controls, newcomer }) => {
  const { page, role, address } = await newcomer({ viewport: WIDE })

  controls.until('18:05')
  controls.begin(role, 'drink', { there: true })
  await page.goto(`${address}&surface=log`)
  await page.locator('.fishtank__canvas canvas').waitFor()
  for (let second = 0; second < 25; second++) {
    controls.step(1000)
    await page.waitForTimeout(1000) // the scene needs real time to play the city's last second
  }
  await page.screenshot({ path: `${FOLDER}/city.png` })

  for (const line of ['How is the music?', 'Say hello to the drummer from me.']) {
    controls.textTo(role, line)
    controls.step(60_000)
  }
  const storageState = await page.context().storageState()
  const phone = await page.context().browser()!.newPage({ viewport: PHONE, deviceScaleFactor: 2, storageState })
  await phone.goto(`${address}&surface=player`)
  await phone.getByText('Say hello to the drummer').waitFor()
  await phone.screenshot({ path: `${FOLDER}/chat.png` })
  await phone.goto(`${address}&surface=phone&phone=moments`)
  await phone.locator('.moments-shell img').first().waitFor()
  await phone.screenshot({ path: `${FOLDER}/moments.png` })
})
process.exit()
