/** For tests: mounts a screen. The test must open a scripted world first. */
import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { onTestFinished, vi } from 'vitest'
import type { Component } from 'vue'
import { wait } from './scripted-world'

export async function show(screen: Component, props: Record<string, unknown> = {}) {
  const failures: unknown[] = []
  const timers = vi.getTimerCount()
  const stubs = { PixelPortrait: true, PixelFullBody: true, CityPicture: true } // these need a canvas
  const view = mount(screen, {
    props,
    global: { stubs, config: { errorHandler: (error) => void failures.push(error) } },
  })
  const hasOwnTimer = vi.getTimerCount() > timers // the first Vue app sets a timer, to wait for the devtools
  const leave = () => {
    if (view.exists()) view.unmount()
  }
  onTestFinished(async () => {
    leave()
    if (hasOwnTimer) await wait(3000)
  })
  await wait()
  return {
    view,
    failures,
    leave,
    text: () => view.text(),
    titles: () => view.findAll('.px-list-item__title').map((title) => title.text()),
    async press(words: string): Promise<void> {
      const button = view.findAll('button').find((one) => one.text().includes(words))
      if (!button) throw new Error(`No button says ${words}: ${view.text()}`)
      await button.trigger('click')
      await wait()
    },
  }
}

/** An answer that arrives when the test calls `give`. */
export function heldBack<Value>() {
  let release: (value: Value) => void
  const answer = new Promise<Value>((resolve) => (release = resolve))
  return {
    answer: () => answer,
    async give(value: Value): Promise<void> {
      release(value)
      await wait()
    },
  }
}
