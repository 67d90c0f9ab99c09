import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { GroupChatMessage, MessagePage, SmsMessage } from '@/app/api/phone-records'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import type { RolePhoneState } from '@/game/core/world/records'
import { useUiStore } from '@/game/navigation/ui-store'
import PxListItem from '@/ui-kit/components/PxListItem.vue'
import { openPhone, versioned } from '../testing/open-phone'
import { useHeldMessages } from './held-messages'
import { createMessagePages } from './message-pages'
import PhoneMessages from './PhoneMessages.vue'

const NOON = '0001-01-02T12:00:00'

const pageOf = <Message>(messages: Message[], before: number | null = null): MessagePage<Message> => ({
  messages,
  has_more: before !== null,
  next_before_message_id: before,
})

function heldPages() {
  const asked: {
    before: number | null
    give(page: MessagePage<{ message_id?: string | number }>): void
    fail(): void
  }[] = []
  const pages = createMessagePages<{ message_id?: string | number }>(
    (before) => new Promise((give, fail) => asked.push({ before, give, fail: () => fail(new Error('lost')) })),
  )
  async function give(turn: number, ids: (number | undefined)[], before: number | null = null) {
    asked[turn]?.give(
      pageOf(
        ids.map((message_id) => ({ message_id })),
        before,
      ),
    )
    await new Promise((landed) => setTimeout(landed))
  }
  return { pages, asked, give, ids: () => pages.rows.value.map(({ message }) => message.message_id) }
}

test('message pages arriving out of order leave no gaps, and only messages with an id are deduplicated', async () => {
  const { pages, asked, give, ids } = heldPages()
  void pages.reload()
  void pages.reload()
  await give(1, [5, 6], 5)
  await give(0, [4, 5], 4)
  void pages.loadOlder()
  void pages.reload()
  await give(3, [6, 7], 6)
  await give(2, [3, 4], 3)
  expect(ids()).toEqual([5, 6, 7])

  const failing = pages.loadOlder()
  asked[4]?.fail()
  await failing
  expect([ids(), pages.error.value !== '']).toEqual([[5, 6, 7], true])
  void pages.retry()
  await give(5, [undefined, undefined, 4, 5])
  expect([asked[5]?.before, ids(), pages.hasMore.value]).toEqual([5, [undefined, undefined, 4, 5, 6, 7], false])
})

test.each([5, undefined])(
  'reloading the newest messages keeps older ones, unless there is a gap (id of the first reloaded message: %s)',
  async (seam) => {
    const { pages, asked, give, ids } = heldPages()
    void pages.reload()
    await give(0, [seam, 6], 5)
    void pages.loadOlder()
    await give(1, [3, 4], 3)
    void pages.reload()
    await give(2, [seam, 6, 7], 5)
    void pages.loadOlder()
    expect([ids(), asked[3]?.before]).toEqual([[3, 4, seam, 6, 7], 3])
    void pages.reload()
    await give(4, [9, 10], 9)
    expect(ids()).toEqual([9, 10])
  },
)

async function open(
  props: Omit<InstanceType<typeof PhoneMessages>['$props'], 'held'>,
  answers: Parameters<typeof enterScriptedWorld>[0],
) {
  const world = await enterScriptedWorld(answers)
  const held = useHeldMessages()
  const screen = mount(PhoneMessages, { props: { held, ...props }, global: { stubs: { PixelPortrait: true } } })
  onTestFinished(async () => {
    screen.unmount()
    await wait(3000)
  })
  await wait()
  const tellPhone = (changes: Partial<RolePhoneState>) =>
    world.tellState({
      part: 'role_phone',
      operation: 'replace',
      key: 'mei',
      payload: { ...sampleSnapshot().viewer.phone, ...changes },
    })
  return { ...world, screen, tellPhone }
}

test('the Messages app opens even if the phone state contains no SMS data', async () => {
  const { phone, tellPhone, press } = await openPhone('home')
  await tellPhone({ sms: undefined })
  await press('Messages')
  expect(phone.text()).toContain('Contacts')
})

test('a message loses its unread mark once the resident reads it, and only safe picture URLs are linked', async () => {
  let read_at: string | null = null
  const sms = (message_id: number, url: string): SmsMessage => ({
    message_id,
    from_role_id: 'bo',
    from_name: 'Bo',
    to_role_id: 'mei',
    to_name: 'Mei',
    content: { en: '<b>Look</b>', zh: '看' },
    read_at,
    sent_at: NOON,
    media: { media_type: 'photo', url },
  })
  const preview = { message_id: 2, from_me: false, media_type: null, content: '', sent_at: NOON }
  const { screen, tellPhone, askedFor } = await open(
    { threadId: 'constructor' },
    {
      '/game/phone/sms/threads': () => ({
        threads: [{ thread_id: 'constructor', peer_name: 'Bo', unread_count: read_at ? 0 : 2, preview }],
      }),
      '/game/phone/sms/thread': () => pageOf([sms(1, 'javascript:alert(1)'), sms(2, 'https://pictures.example/2')]),
    },
  )
  expect([screen.findAll('.is-unread').length, screen.vm.navigationTitle]).toEqual([2, 'Bo'])
  expect(screen.findAll('a').map((link) => link.attributes('href'))).toEqual(['https://pictures.example/2'])
  expect(screen.text()).toContain('<b>Look</b>')

  const asked = askedFor('/game/phone/sms/thread').length
  await tellPhone({ revision: 2 })
  expect(askedFor('/game/phone/sms/thread')).toHaveLength(asked)
  read_at = NOON
  await tellPhone({ revision: 3 })
  expect(screen.findAll('.is-unread')).toEqual([])
})

test('threads are sorted by their newest message, whatever order the backend returns', async () => {
  const threads = ['07:40', '19:30', '12:00'].map((time) => ({
    thread_id: time,
    peer_name: `Bo at ${time}`,
    preview: { message_id: time, content: '', sent_at: `2028-03-02 ${time}:00` },
  }))
  const { screen } = await open({}, { '/game/phone/sms/threads': () => ({ threads }) })
  expect(screen.text().match(/Bo at \d+/g)).toEqual(['Bo at 19', 'Bo at 12', 'Bo at 07'])
})

test('messages from blocked residents are hidden everywhere; others with the same name stay visible', async () => {
  const from = (id: string) => ({ from_role_id: id, from_name: 'Bo', to_role_id: 'mei', read_at: NOON, sent_at: NOON })
  const thread = (thread_id: string, content: string, peer_role_id?: string) => ({
    thread_id,
    peer_role_id,
    peer_name: 'Bo',
    unread_count: 0,
    preview: { message_id: 2, from_me: false, content, sent_at: NOON },
  })
  const { screen, tellPhone } = await open(
    {},
    {
      '/game/blocks': () => ({ roles: [{ role_id: 'bo' }] }),
      '/game/phone/sms/threads': () => ({
        threads: [thread('bo', 'Rude'), thread('t2', 'Rude', 'bo'), thread('other-bo', 'Kind')],
      }),
      '/game/phone/sms/thread': () =>
        pageOf([
          { ...from('mei'), to_role_id: 'bo', read_at: null, message_id: 1, content: 'Stop it' },
          { ...from('bo'), message_id: 2, content: 'Rude', media: { media_type: 'photo', url: '/rude' } },
        ]),
      '/game/phone/group/messages': () =>
        pageOf([
          { message_id: 1, sender_role_id: 'bo', sender_name: 'Bo', content: 'Rude', sent_at: NOON },
          { message_id: 2, sender_name: 'Bo', content: 'Kind', sent_at: NOON },
        ]),
    },
  )
  await tellPhone({ group_chat: { label: 'Flat', message_count: 2, last_message_id: 2 } })
  for (const [props, shown] of [
    [{}, /Blocked.*Blocked.*Kind/],
    [{ threadId: 'bo' }, /Stop it.*You blocked Bo/],
    [{ threadId: null, tab: 'unitGroup' }, /Kind/],
  ] as const) {
    await screen.setProps(props)
    await wait()
    expect(screen.text()).toMatch(shown)
    expect(screen.html()).not.toMatch(/rude|is-unread/i) // the resident's own text is not marked as unread
  }
})

test('reopening Messages does not reload an unchanged thread, and failed requests hide no loaded data', async () => {
  const [THREADS, THREAD, CONTACTS] = ['/game/phone/sms/threads', '/game/phone/sms/thread', '/game/phone/contacts']
  const threads = () => ({
    threads: [{ thread_id: 'bo', peer_name: 'Bo', unread_count: 0, preview: { message_id: 1 } }],
  })
  const { ui, phone, answers, askedFor, press } = await openPhone('comms', {
    answers: {
      [THREADS]: threads,
      [THREAD]: () => pageOf([{ message_id: 1, from_name: 'Bo', content: 'Milk?' }]),
      [CONTACTS]: versioned({ contacts: [{ role_id: 'ada', name: 'Ada', label: '' }] }),
    },
  })
  for (const name of ['Contacts', 'Texts', 'Bo']) await press(name)
  expect(phone.text()).toContain('Milk?')

  for (const path of [THREADS, THREAD, CONTACTS]) answers[path] = refusal(409, 'No line.')
  ui.closePhoneApp()
  await wait()
  await press('Messages')
  expect(phone.text()).toMatch(/No line\..*Bo/)
  answers[THREADS] = threads
  await press('Retry')
  expect(phone.text()).not.toContain('No line')
  await press('Bo')
  expect(phone.text()).toContain('Milk?')
  expect(askedFor(THREAD)).toHaveLength(1)

  ui.setPhoneCommsTab('contacts')
  await wait()
  expect(phone.text()).toMatch(/No line\..*Ada/)
  expect(askedFor(CONTACTS).at(-1)?.known_version).toBe('v1')
})

test('an open thread shows an error if checking for new messages fails, and Retry loads them', async () => {
  const texts = [1]
  const textOf = (day: number) => ({
    message_id: day,
    from_name: 'Bo',
    content: `Text ${day}`,
    sent_at: `0001-01-0${day}T08:00:00`,
  })
  const threads = () => ({ threads: [{ thread_id: 'bo', unread_count: 0, preview: { message_id: texts.at(-1) } }] })
  const { screen, tellPhone, answers } = await open(
    { threadId: 'bo' },
    {
      '/game/phone/sms/threads': threads,
      '/game/phone/sms/thread': () => pageOf(texts.map(textOf)),
    },
  )
  texts.push(2)
  answers['/game/phone/sms/threads'] = refusal(409, 'Not now.')
  await tellPhone({ revision: 2 })
  expect(screen.text()).toMatch(/Not now\..*Text 1Day 1 08:00$/)
  answers['/game/phone/sms/threads'] = threads
  await screen.get('.px-state button').trigger('click')
  await wait()
  expect(screen.text()).toMatch(/^BoText 1Day 1 08:00\s*Text 2Day 2 08:00$/)
})

test('a missing group chat switches to the texts tab; a failed load shows an error, not an empty chat', async () => {
  const { screen, tellPhone, answers, askedFor } = await open(
    { tab: 'unitGroup', 'onUpdate:tab': () => {} },
    { '/game/phone/group/messages': refusal(409, 'Not now.') },
  )
  expect(screen.emitted('update:tab')).toEqual([['sms']])
  await tellPhone({ group_chat: { label: 'Flat', message_count: 13, last_message_id: 13 } })
  expect(screen.get('.px-pattern').text()).toBe('!Not now.Retry')

  const line: GroupChatMessage = { message_id: 13, sender_name: 'Bo', content: 'Milk?', sent_at: NOON }
  answers['/game/phone/group/messages'] = () => pageOf([line], 13)
  await screen.get('.px-state button').trigger('click')
  await wait()
  expect(screen.get('.px-pattern').text()).toBe('↑12 earlier1/13BoMilk?Day 2 12:00')

  const nextDay = { ...line, message_id: 14, content: 'Eggs!', sent_at: '0001-01-03T08:00:00' }
  answers['/game/phone/group/messages'] = () => pageOf([line, nextDay], 13)
  await tellPhone({ group_chat: { label: 'Flat', message_count: 14, last_message_id: 14 } })
  expect(screen.text()).toMatch(/Milk\?Day 2 12:00.*Eggs!Day 3 08:00/)
  expect(askedFor('/game/phone/group/messages').at(-1)?.scope).toBe('unit')
})

test('the group chat reloads until it contains the newest message announced by the phone state', async () => {
  const GROUP = '/game/phone/group/messages'
  const texts = (...ids: number[]) =>
    pageOf(ids.map((message_id) => ({ message_id, sender_name: 'Bo', content: `Line ${message_id}.`, sent_at: NOON })))
  const { screen, tellPhone, answers } = await open({}, { [GROUP]: () => texts(1) })
  await tellPhone({ group_chat: { label: 'Flat', message_count: 1, last_message_id: 1 } })
  await screen.setProps({ tab: 'unitGroup' })
  await wait()
  await tellPhone({ group_chat: { label: 'Flat', message_count: 2, last_message_id: 2 } })
  answers[GROUP] = () => texts(1, 2)
  await wait(2000)
  expect(screen.text()).toContain('Line 2.')
})

test.each([
  [false, null, 'Hi', 'Hi'],
  [true, 'postcard', '', 'Me: [Postcard]'],
  [false, 'postcard', 'Sun!', 'Sun! [Postcard]'],
])(
  'a thread preview (own message: %s, media: %s, text: "%s") reads "%s"',
  async (from_me, media_type, content, line) => {
    const threads = [{ thread_id: 'bo', peer_name: 'Bo', preview: { from_me, media_type, content, sent_at: NOON } }]
    const { screen } = await open({}, { '/game/phone/sms/threads': () => ({ threads }) })
    expect(screen.getComponent(PxListItem).props('meta')).toBe(line)
  },
)

test('contacts stay visible after a failed reload, and open the profile of anyone but the player', async () => {
  const CONTACTS = '/game/phone/contacts'
  const contacts = ['player', 'bo'].map((role_id) => ({ role_id, name: role_id, label: '' }))
  const { screen, tellPhone, answers, askedFor } = await open(
    { tab: 'contacts', threadId: 'bo' },
    { [CONTACTS]: () => ({ version: 4, payload: { contacts } }) },
  )
  expect(screen.emitted('close-thread'), 'a link may name a thread beside another tab').toHaveLength(1)
  await screen.setProps({ threadId: null })
  answers[CONTACTS] = refusal(409, 'Not now.')
  await tellPhone({ revision: 2 })
  await screen.get('.px-state button').trigger('click')
  await wait()
  expect(askedFor(CONTACTS).map(({ known_version }) => known_version)).toEqual([undefined, '4', undefined])

  const opened = vi.spyOn(useUiStore(), 'openRoleProfile').mockImplementation(() => {})
  for (const row of screen.findAll('.px-list-item')) await row.trigger('click')
  expect(opened.mock.calls).toEqual([['bo']])
})
