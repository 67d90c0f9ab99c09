export const producerLivenessTimeoutMs = 45_000 // a running world speaks more often than this
const producerReconnectSpreadMs = 5000 // so that not every client comes back in the same moment

interface SilenceWatchOptions {
  now(): number
  isProducerPaused(): boolean // the world's clock stands still, so silence means nothing
  onSilent(): void
  onGivenUp(): void // a moment later, unless the world has spoken by then
}

/** Notices a stream that is open but says nothing any more. */
export function createSilenceWatch({ now, isProducerPaused, onSilent, onGivenUp }: SilenceWatchOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let heardAt = 0
  let isSilent = false

  /** One timer serves everything that is heard; when it ends, it looks at how long that is ago. */
  function check(): void {
    const left = heardAt + producerLivenessTimeoutMs - now()
    isSilent = left <= 0
    timer = isSilent
      ? setTimeout(onGivenUp, Math.floor(Math.random() * producerReconnectSpreadMs))
      : setTimeout(check, left)
    if (isSilent) onSilent()
  }

  function stop(): void {
    clearTimeout(timer)
    timer = undefined
    isSilent = false
  }

  return {
    heard(): void {
      if (isProducerPaused()) return stop()
      if (isSilent) stop()
      heardAt = now()
      timer ??= setTimeout(check, producerLivenessTimeoutMs)
    },
    stop,
  }
}
