import { mount } from '@vue/test-utils'
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { boostWithEnergy } from '@/app/api/shop'
import '@/app/testing/all-texts'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack } from '@/game/core/testing/show'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import ActivityBoost from './ActivityBoost.vue'

vi.mock('@/app/api/shop', { spy: true })

// Mounting the first app starts a timer inside Vue, which the scripted world would report as left running.
beforeAll(() => mount(() => null).unmount())

let activities = 0

/** Mei is a quarter through ten minutes of something. */
async function openBoost(energy: number) {
  const world = await enterScriptedWorld({ '/shop/energy': () => ({ energy }), '/shop/boost': () => ({ energy: 11 }) })
  const toasts = vi.spyOn(useNotifyStore(), 'pushToast').mockReturnValue(0)
  const begin = (progress_elapsed_seconds = 150, activity = ++activities) => {
    const active_activity = {
      activity_id: `act${activity}`,
      activity_type: 'WorkActivity',
      description: 'Working',
      boostable: true,
      duration_seconds: 600,
      progress_elapsed_seconds,
      progress_anchor_game_time: world.game.gameTime?.current_datetime,
    }
    return world.tellState({
      part: 'role_public_status',
      operation: 'replace',
      key: 'mei',
      payload: { active_activity },
    })
  }
  await begin()
  const main = document.createElement('main')
  main.tabIndex = -1
  document.body.append(main)
  let page = mount(ActivityBoost, { attachTo: main })
  onTestFinished(() => {
    page.unmount()
    main.remove()
  })
  await wait()
  return {
    answers: world.answers,
    begin,
    focus: () => page.get('button').element.focus(),
    buttons: () => page.findAll('button').map((button) => button.text()),
    toasts: () => toasts.mock.calls.map(([{ tone }]) => tone),
    lastWords: () => toasts.mock.lastCall?.[0].text,
    sent: () => vi.mocked(boostWithEnergy).mock.calls.map(([boost]) => boost),
    /** Presses the last button: "Speed up", or the confirmation. */
    async press(times = 1) {
      for (let count = 0; count < times; count++) void page.findAll('button').at(-1)?.trigger('click')
      await wait()
    },
    async comeBack() {
      page.unmount()
      page = mount(ActivityBoost)
      await wait()
    },
  }
}

test.each([
  [20, 'Finish now for 8', 9],
  [5, 'Use your 5 to shorten it', 5],
])('with %i energy, the activity boost offers "%s" and is sent only once', async (balance, label, energy) => {
  const { press, buttons, sent, toasts } = await openBoost(balance)
  await press()
  expect(buttons()).toEqual(['Never mind', label])
  await press(2)
  expect(sent()).toMatchObject([{ role_id: 'mei', energy }])
  expect([buttons(), toasts()]).toEqual([['Speed up'], ['green']])
})

test('no boost is offered without energy, and none is sent if the energy has run out meanwhile', async () => {
  const { answers, press, buttons, sent, comeBack } = await openBoost(20)
  answers['/shop/energy'] = () => ({ energy: 0 })
  await press()
  await press()
  expect([buttons(), sent()]).toEqual([['Never mind', 'Not enough energy'], []])
  await comeBack()
  expect(buttons()).toEqual([])
})

test.each([
  [599, ['Speed up']],
  [600, []],
])('after %i of 600 seconds of an activity, the boost shows the buttons %j', async (elapsed, offered) => {
  const { begin, buttons } = await openBoost(20)
  await begin(elapsed)
  expect(buttons()).toEqual(offered)
})

test.each([
  ['the activity ends', 'Speed up'],
  ['the player declines without having energy', 'Never mind'],
])('when the boost disappears because %s, the page gets the focus', async (_, focused) => {
  const { answers, begin, press, buttons, focus } = await openBoost(20)
  answers['/shop/energy'] = () => ({ energy: 0 })
  if (focused === 'Never mind') await press()
  focus()
  if (focused === 'Speed up') await begin(600)
  else if (document.activeElement instanceof HTMLElement) document.activeElement.click()
  await wait()
  expect([buttons(), document.activeElement?.tagName]).toEqual([[], 'MAIN'])
})

test('a toast reports that the energy balance failed to load, and the boost is still offered', async () => {
  const { answers, press, buttons, toasts } = await openBoost(20)
  answers['/shop/energy'] = refusal(500)
  await press()
  expect([buttons(), toasts()]).toEqual([['Speed up'], ['red']])
})

test('an activity boost whose response was lost can be sent again after the panel is reopened', async () => {
  const { answers, begin, press, sent, comeBack, buttons, toasts, lastWords } = await openBoost(20)
  answers['/shop/boost'] = () => Promise.reject(new TypeError('Failed to fetch'))
  await press()
  await press()
  expect([buttons(), toasts()]).toEqual([['Never mind', 'Finish now for 8'], ['red']])
  await comeBack()
  const fetched = vi.spyOn(globalThis, 'fetch')
  answers['/shop/boost'] = () => ({ energy: 11 })
  await begin(250, activities)
  await press()
  expect(buttons()).toEqual(['Never mind', 'Finish now for 6'])
  await press()
  expect([sent().length, buttons(), toasts()]).toEqual([2, ['Speed up'], ['red', 'green']])
  expect(lastWords(), 'it may have been the first').toBe('It went through after all.')
  await wait(30_000)
  expect(fetched.mock.calls.filter(([url]) => String(url).endsWith('/shop/boost'))).toHaveLength(1)
})

test('after a refused boost, the next one sends the newly calculated amount of energy', async () => {
  const { answers, begin, press, sent, buttons } = await openBoost(20)
  answers['/shop/boost'] = refusal(409)
  await press()
  await press()
  answers['/shop/boost'] = () => ({ energy: 11 })
  await begin(250, activities)
  expect(buttons()).toEqual(['Never mind', 'Finish now for 6'])
  await press()
  expect(sent().map(({ energy }) => energy)).toEqual([9, 7])
})

test('if the energy was spent on another device, a refused boost shows how much is left', async () => {
  const { answers, press, buttons } = await openBoost(20)
  await press()
  Object.assign(answers, { '/shop/boost': refusal(409), '/shop/energy': () => ({ energy: 5 }) })
  await press()
  expect(buttons()).toEqual(['Never mind', 'Use your 5 to shorten it'])
})

test('after a boost whose response was lost, a boost with more energy gets a new request id', async () => {
  const { answers, press, comeBack } = await openBoost(5)
  const fetched = vi.spyOn(globalThis, 'fetch')
  answers['/shop/boost'] = () => Promise.reject(new TypeError('Failed to fetch'))
  await press()
  await press()
  answers['/shop/energy'] = () => ({ energy: 20 })
  await comeBack()
  await press()
  await press()
  const boosts = fetched.mock.calls.filter(([url]) => String(url).endsWith('/shop/boost'))
  const sent = boosts.map(([, init]) => JSON.parse(String(init?.body)))
  expect([sent.map(({ energy }) => energy), sent[0].request_id === sent[1].request_id]).toEqual([[5, 9], false])
  await wait(30_000)
})

test('a boost whose response was lost is confirmed by the energy history; the next boost gets a new request id', async () => {
  const { answers, press, buttons, toasts } = await openBoost(20)
  answers['/shop/boost'] = () => Promise.reject(new TypeError('Failed to fetch'))
  answers['/shop/entries'] = () => ({
    entries: [{ id: 1, kind: 'boost', delta: -8, created_at: new Date(Date.now() + 1000).toISOString() }],
  })
  const fetched = vi.spyOn(globalThis, 'fetch')
  for (const _ of ['once', 'again']) {
    await press()
    await press()
    expect([buttons(), toasts().at(-1)]).toEqual([['Speed up'], 'green'])
    answers['/shop/boost'] = () => ({ energy: 3 })
  }
  const boosts = fetched.mock.calls.filter(([url]) => String(url).endsWith('/shop/boost'))
  expect(new Set(boosts.map(([, init]) => JSON.parse(String(init?.body)).request_id)).size).toBe(2)
})

test('confirming a boost again while the first request is running sends no second request', async () => {
  const { answers, press, sent, comeBack, buttons, toasts } = await openBoost(20)
  const slow = heldBack()
  const fetched = vi.spyOn(globalThis, 'fetch')
  answers['/shop/boost'] = slow.answer
  await press()
  await press()
  await comeBack()
  await wait(2000) // by now it would take less energy
  await press()
  await press()
  await slow.give({ energy: 11 })
  expect([sent().length, buttons(), toasts()]).toEqual([2, ['Speed up'], ['green']])
  expect(fetched.mock.calls.filter(([url]) => String(url).endsWith('/shop/boost'))).toHaveLength(1)
})
