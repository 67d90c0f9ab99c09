let touches = 0
for (const hand of ['click', 'keydown', 'input']) window.addEventListener(hand, () => (touches += 1), true)

/** Gives whether the screen still stands as it is now: nothing pressed, typed or opened since. */
export function watchScreen(): () => boolean {
  const [before, address] = [touches, location.href]
  return () => touches === before && location.href === address
}
