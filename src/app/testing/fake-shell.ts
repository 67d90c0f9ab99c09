/**
 * For tests: imitates the phone shell and its plugins. Open it before importing modules that use plugins. Browser tests
 * call `page.addInitScript(openFakeShell, { platform: 'ios' })`, and find it as `window.fakeShell`.
 */
export interface FakeShellSettings {
  platform: 'ios' | 'android'
  answers?: FakeShell['answers']
}

export interface FakeShell {
  calls: { name: string; options: unknown }[]
  answers: Record<string, unknown> // by "Plugin.method": a value, an error, or a function of the options
  emit(plugin: string, event: string, data?: unknown): void
}

// Browser tests inject this function alone into a page, so it must not use anything outside of itself.
export function openFakeShell({ platform, answers }: FakeShellSettings): FakeShell {
  const KEYCHAIN = 'fake-keychain:' // in localStorage, because the real keychain survives a reload, too
  const plugins: Record<string, string[]> = {
    App: ['getInfo', 'getLaunchUrl'],
    StatusBar: ['setStyle'],
    SystemBars: ['setStyle'],
    SecureStorage: ['internalGetItem', 'internalSetItem', 'internalRemoveItem'],
    PushNotifications: ['checkPermissions', 'requestPermissions', 'register', 'removeAllDeliveredNotifications'],
    Badge: ['clear'],
    Haptics: ['notification'],
    Filesystem: ['writeFile'],
    Share: ['share'],
    CapacitorUpdater: ['notifyAppReady', 'list', 'download', 'next', 'reload'],
    WidgetBridge: ['setSession', 'clearSession'],
    ...(platform === 'ios'
      ? { StoreKitBridge: ['products', 'purchase', 'finish', 'unfinished'] }
      : { AndroidDownloadLink: ['open'] }),
  }
  const listeners = new Map<string, { event: string; callback: (data: unknown) => void }>()
  const shell: FakeShell = {
    calls: [],
    answers: {
      'App.getInfo': { name: 'Dalmora', id: 'dalmora', version: '1.0', build: '12' },
      'SecureStorage.internalGetItem': (options: { prefixedKey: string }) => ({
        data: localStorage.getItem(KEYCHAIN + options.prefixedKey),
      }),
      'SecureStorage.internalSetItem': (options: { prefixedKey: string; data: string }) =>
        localStorage.setItem(KEYCHAIN + options.prefixedKey, options.data),
      'SecureStorage.internalRemoveItem': (options: { prefixedKey: string }) => {
        localStorage.removeItem(KEYCHAIN + options.prefixedKey)
        return { success: true }
      },
      'PushNotifications.checkPermissions': { receive: 'prompt' },
      'CapacitorUpdater.list': { bundles: [] },
      'StoreKitBridge.unfinished': { transactions: [] },
      ...answers,
    },
    emit(plugin, event, data) {
      for (const listener of listeners.values()) if (listener.event === `${plugin}.${event}`) listener.callback(data)
    },
  }
  const bridge = {
    PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
      name,
      methods: [
        ...methods.map((method) => ({ name: method, rtype: 'promise' })),
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'callback' },
      ],
    })),
    async nativePromise(plugin: string, method: string, options: unknown) {
      const name = `${plugin}.${method}`
      shell.calls.push({ name, options })
      const answer = shell.answers[name]
      if (answer instanceof Error) throw answer
      return typeof answer === 'function' ? answer(options) : answer
    },
    nativeCallback(
      plugin: string,
      method: string,
      options: { eventName: string; callbackId?: string },
      callback: (data: unknown) => void,
    ) {
      if (method === 'removeListener') return void listeners.delete(options.callbackId ?? '')
      const id = String(listeners.size + Math.random())
      listeners.set(id, { event: `${plugin}.${options.eventName}`, callback })
      return id
    },
  }
  const page: Record<string, unknown> = Object(globalThis)
  page.Capacitor = Object.assign(page.Capacitor ?? {}, bridge)
  page.webkit = platform === 'ios' ? { messageHandlers: { bridge: {} } } : undefined
  page.androidBridge = platform === 'android' ? {} : undefined
  page.fakeShell = shell
  return shell
}
