export const producerLivenessTimeoutMs = 45_000 // a running world sends updates more often than this
const producerReconnectSpreadMs = 5000 // random delay, so that clients don't all reconnect at once

interface SilenceWatchOptions {
  now(): number
  isProducerPaused(): boolean // the world's clock stands still, so silence means nothing
  onSilent(): void
  onGivenUp(): void // up to five seconds after `onSilent`, unless an update arrives first
}

export function createSilenceWatch({ now, isProducerPaused, onSilent, onGivenUp }: SilenceWatchOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let heardAt = 0
  let isSilent = false

  /** Updates don't restart the timer: when it ends, this checks how long ago the last update came. */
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
