/**
 * Some browsers define `navigator.vibrate` as a getter without a setter, so that pages can't replace it. This turns it
 * into a plain property.
 */
export function bindVibrate(navigator: object): void {
  let owner: object | null = navigator
  while (owner && !Object.getOwnPropertyDescriptor(owner, 'vibrate')) owner = Object.getPrototypeOf(owner)
  const found = owner && Object.getOwnPropertyDescriptor(owner, 'vibrate')
  if (!found?.get || found.set || (owner === navigator && !found.configurable)) return
  const value: unknown = Reflect.get(navigator, 'vibrate')
  Object.defineProperty(navigator, 'vibrate', {
    value: typeof value === 'function' ? value.bind(navigator) : value,
    writable: true,
    configurable: true,
    enumerable: found.enumerable,
  })
}
