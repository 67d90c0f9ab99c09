/** The operators' console by keyboard: its frame, its pages about people, and what they change for players. */
import { expect, test } from 'vitest'
import type { AdminRoleProfile } from '@/app/api/admin-records'
import { addFirstAccounts } from '../local-world/first-accounts'
import { newResident, register } from '../local-world/visitor'
import { findViolations } from './accessibility'
import { startServer, type Client } from './client'
import { keyboardOn, openPlayer } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer } from './game-screen'

const server = await startServer()
const { controls } = server.city
const world = controls.memory.worlds.liu_an!
/**
 * Chosen while the file loads, before the tests add residents of their own.
 */
const local = Object.values(world.residents)[0]!
addFirstAccounts(controls.memory, world)

/**
 * Registers an account and asks for a resident in the world. The address is made from `name`, so
 * callers need different names. The status is returned unchecked because one caller expects a
 * refusal.
 */
async function player(name: string, invite_code?: string) {
  const me = await register(server.origin, controls, `${name}@example.org`)
  const resident = { ...newResident(world.id, { name }), invite_code }
  const { status, body } = await me.ask<{ role_id: string }>('POST', '/role/create', resident)
  return { ...me, status, role: body.role_id }
}

/** Expects the page to be accessible in light and dark colours, and nothing to be too wide. */
async function checkPage({ page, shot }: Client, name: string) {
  // The locator is looked up again while waiting, so this ends when no element matches any more,
  // not when the first one has gone.
  await page.locator('.is-loading, .is-stale').first().waitFor({ state: 'detached' })
  // Light comes last, so the width check and the picture below use light colours.
  for (const colorScheme of ['dark', 'light'] as const) {
    await page.emulateMedia({ colorScheme })
    expect(await findViolations(page), `${name}, ${colorScheme}`).toEqual([])
  }
  const tooWide = await page.$$eval('.admin, main, .drawer-body', (all) =>
    all.some((it) => it.scrollWidth > it.clientWidth),
  )
  expect(tooWide, name).toBe(false)
  await shot(`desk-${name}`)
}

test('an operator handles a report, grants energy, views the resident and bans its account', async () => {
  const { page: game, address, role, name, expected } = await newcomer(server, 'phone', 'zh')
  const resident = world.residents[role]!
  const account = controls.memory.accounts[resident.owner!]!
  await leaveOutScene(game.context())
  await game.goto(`${address}&surface=phone&phone=moments`)
  await button(game, '举报').first().click()
  await game.getByText('骚扰或霸凌').click()
  await game.getByLabel('还有要补充的吗').fill('一直跟着我')
  await button(game, '提交举报').click()
  await game.getByText('已收到你的举报').waitFor()

  const client = await openPlayer(server, '/admin', { operator: true, size: 'wide' })
  const { page } = client
  const { press, type, read } = keyboardOn(page)
  // The report just sent is one of these three. Closing one below must bring the count to 2.
  await read('玩家举报待处理 3 条')
  await checkPage(client, 'home')

  await press('处理举报', 'link')
  await read('一直跟着我')
  await checkPage(client, 'reports')
  const note = page.getByLabel('处理备注').first()
  await note.pressSequentially('已核实')
  await page.reload()
  // The note is not typed again: it must have outlived the reload. Tab then leads from the field
  // to the button that closes the report, and the text 已核实 found below shows that the note was
  // sent along.
  await note.press('Tab')
  await page.keyboard.press('Enter')
  await read('待处理 2 条')
  await page.locator('tbody > :focus').waitFor({ state: 'attached' }) // in the closed report's place
  await page.getByRole('radio', { name: '待处理' }).press('ArrowRight')
  await read('· 已核实')
  expect(await page.locator(':focus').innerText()).toBe('已处理') // gets the focus back after loading disabled it

  await press('道具订单', 'link')
  await read('已退 1/3')
  await checkPage(client, 'orders')
  client.expected.push(/grant-energy/)
  // The fault has no end of its own, so repeated attempts by the client fail as well, until the
  // list is emptied below.
  controls.faults.requests.push({ path: '/admin/shop/grant-energy', lost: true, times: Infinity })
  await page.getByRole('form', { name: '补偿能量' }).getByLabel('用户 ID').pressSequentially(String(account.id))
  await type('能量', '50')
  await press('发放')
  await page.locator('.result.text-danger').waitFor()
  // Empties the array in place, because the server's controls hold this same array.
  controls.faults.requests.length = 0
  await page.reload() // the form keeps what was typed
  await press('发放')
  // The user had 30, and 30 + 50 = 80. If the attempt before the reload had been counted as a
  // second grant, the figure would be 130.
  await read(`已确认，只发放了一次，用户 #${account.id} 现有能量 80`)
  await game.goto(`${address}&surface=player&player_page=shop`)
  await game.getByRole('button', { name: /^能量 ?80/ }).click()
  await game.getByText('+50').waitFor()

  await type('全局搜索', name)
  await page.keyboard.press('Enter')
  await read('匹配 1 个用户')
  await checkPage(client, 'users')
  await press(name, 'link')
  await read(`${resident.money}元`)
  // After a change of page the focus must be on `main`, so that keyboard users start at the new
  // content.
  expect(await page.locator('main:focus').count()).toBe(1)
  await checkPage(client, 'role')
  await press(account.email!, 'link')
  await press('发起封禁')
  // The text goes to whatever has the focus, so this works only if the ban form has put the focus
  // into its field for the reason. The Enter below also relies on that.
  await page.keyboard.insertText('骚扰他人')
  await checkPage(client, 'ban')
  // The ban breaks the player's open connection and has its requests refused. The patterns for
  // these messages must be in place before the ban is sent.
  expected.push(/status of 40[13]/, /game\/stream.*ERR_/)
  await page.keyboard.press('Enter')
  await read('封禁退场')
  // The player's page was open all along and must show the ban without being reloaded.
  await game.getByText('账号不可用').waitFor()
})

test('on a phone, an operator can invite a player into a full world and change the community picture', async () => {
  // The clipboard permissions let the test read back the invitation code that the console copies.
  const options = { viewport: { width: 320, height: 700 }, permissions: ['clipboard-read', 'clipboard-write'] }
  const client = await openPlayer(server, '/admin', { operator: true, options })
  const { page } = client
  const { press, type, read, typed } = keyboardOn(page)
  await press('打开准入与问卷', 'link')
  await page.getByLabel('邀请进入的世界').press('ArrowDown')
  await page.waitForURL(/world=liu_an/)
  await type('用途备注（仅管理员可见）', '朋友试玩')
  await page.keyboard.press('Enter')
  await press('复制邀请码')
  await read('邀请码已复制。')

  // The world already has residents, so a limit of 1 makes it full. A newcomer without a code must
  // then get status 409, while the copied code still opens the door.
  world.maxRoles = 1
  expect((await player('late')).status).toBe(409)
  // The code is read from the clipboard and not from the page, which also proves that the copied
  // text is usable.
  const guest = await player('invited', await page.evaluate(() => navigator.clipboard.readText()))
  await press('刷新')
  await read('invited@example.org')
  await page.getByRole('switch').press('Space')
  await read('已开启：')
  expect(controls.memory.surveyRequired).toBe(true)
  await checkPage(client, 'access')

  await press('社区入口', 'link')
  const edit = page.getByRole('button', { name: '编辑' }).last()
  await edit.press('Enter')
  // The wait for the file chooser must begin before the press that opens it, or the event could be
  // missed.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press('选择二维码图片')])
  // A screenshot serves as the picture, since it is a valid PNG that the browser can decode later.
  await chooser.setFiles({ name: 'group.png', mimeType: 'image/png', buffer: await page.screenshot() })
  expect(await page.locator('[type=file]').inputValue()).toBe('') // otherwise, the same file could not be chosen again
  await press('上传并展示')
  await read('图片已上传')
  await type('链接地址', 'https://chat.example/liu-an')
  await press('保存链接')
  await read('社区链接已保存')
  await checkPage(client, 'community')

  const picture = page.getByAltText('微信群二维码预览')
  // The natural width is 0 until the picture has loaded, hence the polling. An address that leads
  // to no picture would stay at 0.
  await expect.poll(() => picture.evaluate((it: HTMLImageElement) => it.naturalWidth)).toBe(640)
  // What the operator saved must reach a player: the guest's answer has to name the same picture
  // address that the console shows.
  expect((await guest.ask('POST', '/auth/select-role', { role_id: guest.role })).body).toMatchObject({
    community_group_qr_url: await picture.getAttribute('src'),
    community_link_url: 'https://chat.example/liu-an',
  })
  await page.keyboard.press('Escape')
  await expect.poll(() => edit.evaluate((it) => it === document.activeElement)).toBe(true)

  // Opens the form again, which works because the focus has just returned to the edit button.
  await page.keyboard.press('Enter')
  await type('链接地址', 'https://chat.example/draft')
  await page.setViewportSize({ width: 1200, height: 800 }) // as when a tablet is turned
  // Shows that the wide layout is in place. Reading the field earlier could find the draft in the
  // old layout and prove nothing.
  await page.getByRole('navigation', { name: '后台导航' }).waitFor()
  expect(await typed('链接地址')).toBe('https://chat.example/draft')
})

/** Texts in which a careless Markdown renderer would hide the word 秘密, or run a script. */
const HOSTILE = [
  '<img src=x onerror="window.hacked = 1" alt="秘密"><script>window.hacked = 1</script>',
  '<svg><style><a id="</style><img src=x onerror=window.hacked=1>">秘密',
  '<!-- 秘密 -->',
  '[秘密](javascript:window.hacked=1) <javascript:window.hacked=1>',
  '![秘密](https://evil.example/pixel.png)',
  '[计划]: 秘密',
  '```秘密',
  '| a |\n| - |\n| b | 秘密 |',
  `${'>'.repeat(200)} 秘密`,
  '| 秘密 |\n| :-: |\n| 格 |',
  '# 秘密\n\n---\n\n```\n代码\n```',
]

test("markup in a resident's profile runs no script and hides no text", async () => {
  const { page } = await openPlayer(server, '/admin', { operator: true, size: 'wide' })
  // The hostile texts are placed in two fields, one rendered before the relationships and one
  // after the concerns.
  const profile: AdminRoleProfile = {
    self_cognition: [...HOSTILE, '我很**勇敢**'],
    relationships: [{ name: '阿云', feelings: ['信任'], stance: '*老朋友*' }],
    concerns: [],
    long_term: HOSTILE,
  }
  // The test answers this request itself, so the texts reach the page exactly as written. The
  // route must be set before the page is opened.
  await page.route('**/profile', (route) => route.fulfill({ json: { profile, updated_at: null } }))
  await page.goto(`${server.origin}/admin/roles/${local.id}`)
  await keyboardOn(page).press('档案')
  await page.locator('strong', { hasText: '勇敢' }).waitFor()

  const shown = await page.locator('.role-profile').innerText()
  // The word occurs once in each of the 11 texts, and the texts are shown in two sections, so 22
  // are expected. Fewer means that a text was hidden.
  expect(shown.match(/秘密/g)).toHaveLength(2 * HOSTILE.length)
  // The `s` flag lets the pattern run across line breaks, so it checks the order of the sections.
  // The heading for concerns must appear even though that list is empty.
  expect(shown).toMatch(/自我认知.*关系立场.*阿云 \| 信任 \| 老朋友.*当前牵挂.*长期追求/s)
  // Describes an element by its tag and the names of its attributes: a link would become "a href".
  // The comparison below thus allows four tags, and none of them with an attribute.
  const tags = await page.$$eval('.markup *', (all) =>
    all.map((it) => [it.localName, ...it.getAttributeNames()].join(' ')),
  )
  expect([...new Set(tags)].toSorted()).toEqual(['code', 'em', 'p', 'strong'])
  // The scripts and handlers in the texts would set this property if one of them ran.
  expect(await page.evaluate(() => 'hacked' in window)).toBe(false)
})

test("a player's browser loads no console code, and a forged admin flag reveals no data", async () => {
  const { page, expected } = await openPlayer(server, '/admin/users', { size: 'wide' })
  await page.waitForURL('**/worlds')
  const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  // Looks at the names of the loaded files first. The loop below then searches the scripts and
  // styles themselves, since console code could also sit in a file with a harmless name.
  expect(loaded.filter((address) => /admin|noto-sans-sc-\d/i.test(address))).toEqual([])
  for (const address of loaded.filter((name) => /\.(js|css)$/.test(name)))
    expect(await (await page.request.get(address)).text(), address).not.toMatch(/--admin-|\/admin\/overview/)

  expected.push(/api\/admin\/.*403/)
  // The flag lives in the browser, where players can set it themselves. The server must still
  // answer 403, and the page must show no addresses of users.
  await page.evaluate(() => localStorage.setItem('is_admin', '1'))
  await page.goto(`${server.origin}/admin/users`)
  await keyboardOn(page).read('没有权限查看运营后台')
  expect(await page.locator('body').innerText()).not.toContain('@example')
})
