/** The boot screen, which is shown before any component. Its first state is written in index.html. */

interface BootState {
  title: string
  hint: string
  alert?: boolean // a failure, which screen readers read out at once
  button?: { text: string; press(): void; mayRepeat?: boolean } // disabled after one press, unless it `mayRepeat`
}

const part = (name: string) => document.querySelector(`.app-boot__${name}`)

export function writeBootScreen({ title, hint, alert = false, button }: BootState): void {
  const screen = document.querySelector('.app-boot')
  screen?.setAttribute('role', alert ? 'alert' : 'status')
  screen?.setAttribute('aria-live', alert ? 'assertive' : 'polite')
  part('title')!.textContent = title
  writeBootHint(hint)
  part('retry')?.remove()
  if (!button) return
  const element = document.createElement('button')
  element.type = 'button'
  element.className = 'app-boot__retry'
  element.textContent = button.text
  element.addEventListener('click', () => {
    element.disabled = !button.mayRepeat
    button.press()
  })
  part('mark')!.append(element)
}

export function writeBootHint(hint: string): void {
  part('hint')!.textContent = hint
}
