import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { useAdminWorlds } from '../state/shared-state'
import { aWorld, openConsole } from '../testing/open-console'
import { isCommunityLinkUrl } from './link-check'

afterEach(() => vi.unstubAllGlobals())

const PAGE = '/admin/settings/community'
const [LINK, QR] = ['/admin/worlds/w1/community-link', '/admin/worlds/w1/community-group-qr']
const MB = 2 ** 20

test.each([
  ['HTTPS://chat.example/x', true],
  ['https:chat.example/x', false],
  ['https:/chat.example/x', false],
  ['http://chat.example', false],
  ['https://', false],
])('the URL "%s" is accepted as a community link: %s', (text, fits) => expect(isCommunityLinkUrl(text)).toBe(fits))

test('a saved community link is shown even if the refresh fails, but a stored javascript: URL is never shown', async () => {
  const bad = [aWorld({ community_link_url: 'javascript:alert(1)' })]
  const { view, text, asked, answer, fail, press } = await openConsole(PAGE, bad)
  const save = (url: string) =>
    view
      .get('[type=url]')
      .setValue(url)
      .then(() => view.get('main form').trigger('submit'))
  await press('编辑')
  expect(view.findAll('main a')).toEqual([])
  await save('http://chat.example')
  expect(text()).toContain('必须是 https 开头')

  await save(' https://chat.example/a ')
  await press('关闭')
  await answer('/admin/worlds', { items: bad }) // the regular refresh replaces the list meanwhile
  await answer(LINK, { community_link_url: 'https://chat.example/a' })
  await fail('/admin/worlds')
  expect(asked(LINK).map(({ body }) => body)).toEqual([{ url: 'https://chat.example/a' }])
  expect(text()).toMatch(/世界列表刷新失败.*社区链接已保存/)
  expect(view.findAll('main a').map((link) => link.attributes('href'))).toEqual(Array(2).fill('https://chat.example/a'))
  expect(view.findAll('main a[rel="noopener noreferrer"]')).toHaveLength(2)
})

test.each([
  ['清除图片', QR, '清除链接'],
  ['清除链接', LINK, '清除图片'],
])('the button "%s" deletes only %s, and the button "%s" remains', async (clear, path, left) => {
  const world = aWorld({ community_group_qr_url: '/api/qr.png', community_link_url: 'https://chat.example/a' })
  const { view, answer, press } = await openConsole(PAGE, [world])
  await press('编辑')
  await press(clear)
  expect((await answer(path, {})).method).toBe('DELETE')
  expect(view.findAll('.clear').map((button) => button.text())).toEqual([left])
})

test.each([
  ['保存链接', null, 'https://chat.example/new', '社区链接已保存'],
  ['清除链接', 'https://chat.example/old', null, '社区链接已清除'],
])('"%s" succeeds after a lost answer if the reloaded world has the change', async (name, before, after, told) => {
  const { view, text, answer, lose, press, settle } = await openConsole(PAGE, [aWorld({ community_link_url: before })])
  await press('编辑')
  if (after) await view.get('[type=url]').setValue(after)
  await (after ? view.get('main form').trigger('submit').then(settle) : press(name))
  await lose(LINK)
  await answer('/admin/worlds', { items: [aWorld({ community_link_url: after })] })
  expect(text()).toContain(told)
  expect(view.get<HTMLInputElement>('[type=url]').element.value).toBe(after ?? '')
})

test("another operator's new link appears in the link field, but does not replace typed text", async () => {
  const link = (name: string) => `https://chat.example/${name}`
  const { view, answer, press } = await openConsole(PAGE, [aWorld({ community_link_url: link('old') })])
  const field = () => view.get<HTMLInputElement>('[type=url]')
  async function change(name: string) {
    void useAdminWorlds().refreshAdminWorlds()
    await answer('/admin/worlds', { items: [aWorld({ community_link_url: link(name) })] })
  }
  await press('编辑')
  await change('new')
  expect(field().element.value).toBe(link('new'))
  await field().setValue(link('mine'))
  await change('newer')
  expect(field().element.value).toBe(link('mine'))
})

/** Opens the editor. Images load only when the test says so; `held` has the preview URLs that are not yet revoked. */
async function openEditor() {
  const images: EventTarget[] = []
  const held = new Set<string>()
  vi.stubGlobal(
    'Image',
    class extends EventTarget {
      order = images.push(this)
    },
  )
  vi.spyOn(URL, 'createObjectURL').mockImplementation(() => [...held.add(`blob:${images.length}`)].at(-1)!)
  vi.spyOn(URL, 'revokeObjectURL').mockImplementation((address) => void held.delete(address))
  const desk = await openConsole(PAGE, [
    aWorld(),
    aWorld({ world_id: 'w2', community_link_url: 'https://chat.example/b' }),
  ])
  await desk.press('编辑')
  const drop = (name: string, type = '', size = 10) =>
    desk.view
      .get('.drop-zone')
      .trigger('drop', { dataTransfer: { files: [new File([new Uint8Array(size)], name, { type })] } })
  function decode(index: number, [naturalWidth, naturalHeight]: number[]) {
    Object.assign(images[index] ?? new EventTarget(), { naturalWidth, naturalHeight }).dispatchEvent(
      new Event(naturalWidth ? 'load' : 'error'),
    )
    return desk.settle()
  }
  return { ...desk, held, drop, decode, upload: () => desk.press('上传并展示') }
}

test.each<[string, string, number, number[], string]>([
  ['a.PNG', '', 5 * MB, [64, 4096], 'PNG · 5.00 MB'],
  ['a.gif', 'image/gif', 10, [], '仅支持 PNG'],
  ['a.png', 'image/png', 5 * MB + 1, [], '不能超过 5MB'],
  ['a.png', 'image/png', 0, [], '不能上传空文件'],
  ['a.png', 'image/png', 10, [], '不是有效的图片'],
  ['a.png', 'image/png', 10, [64, 63], '这张是 64×63'],
  ['a.png', 'image/png', 10, [4097, 64], '这张是 4097×64'],
])('the image %s (type "%s", %i bytes, decoded to %j pixels) shows "%s"', async (name, type, size, sides, told) => {
  const { text, held, drop, decode } = await openEditor()
  await drop(name, type, size)
  await decode(0, sides)
  expect(text()).toContain(told)
  expect(held.size).toBe(told.endsWith(' MB') ? 1 : 0)
})

test('the image chosen last is uploaded, and stays selected if the upload fails', async () => {
  const { view, text, held, drop, decode, upload, fail, answer, go } = await openEditor()
  await drop('first.png')
  await drop('second.png')
  await decode(1, [100, 100])
  await decode(0, [200, 200])
  await upload()
  await fail(QR, '图片太暗', 422)
  expect(text()).toMatch(/second\.png.*图片太暗/)
  expect([...held]).toEqual(['blob:1'])
  await upload()
  await answer(QR, { community_group_qr_url: '/api/qr.png' })
  expect(view.get('img').attributes('src')).toMatch(/\/api\/qr\.png$/)
  expect(held.size).toBe(0)
  await view.get('img').trigger('error')
  expect(text()).toContain('图片加载失败')

  await drop('third.png')
  await decode(2, [100, 100])
  await go('/admin')
  expect(held.size).toBe(0)
})

test('a late success does not clear a link that was typed since', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { view, answer, lose, press, settle } = await openConsole(PAGE, [aWorld()])
  const field = () => view.get<HTMLInputElement>('[type=url]')
  await press('编辑')
  await field().setValue('https://chat.example/wrong')
  await view.get('main form').trigger('submit')
  await lose(LINK)
  for (let looks = 0; looks < 2; looks++) await answer('/admin/worlds', { items: [aWorld()] })
  await field().setValue('https://chat.example/right')
  await vi.advanceTimersByTimeAsync(6000).then(settle)
  const saved = aWorld({ community_link_url: 'https://chat.example/wrong' })
  for (let looks = 0; looks < 2; looks++) await answer('/admin/worlds', { items: [saved] })
  expect(field().element.value).toBe('https://chat.example/right')
})

test('an image and a link entered for one world do not appear in the drawer of another world', async () => {
  const { view, text, drop, decode, press } = await openEditor()
  await drop('first.png')
  await decode(0, [100, 100])
  await view.get('[type=url]').setValue('https://chat.example/a')
  await press('关闭')
  await view.findAll('tbody button')[1]!.trigger('click')
  expect(text()).not.toContain('first.png')
  expect(view.get<HTMLInputElement>('[type=url]').element.value).toBe('https://chat.example/b')
})

test('an image upload succeeds even if the answer takes 50 seconds', async () => {
  const { text, drop, decode, upload, answer } = await openEditor()
  await drop('a.png')
  await decode(0, [100, 100])
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await upload()
  await vi.advanceTimersByTimeAsync(50_000).finally(() => vi.useRealTimers())
  await answer(QR, { community_group_qr_url: '/api/qr.png' })
  expect(text()).toContain('图片已上传')
})
