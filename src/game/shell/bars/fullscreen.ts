import { onMounted, onUnmounted, shallowRef } from 'vue'
import { isNativeApp } from '@/app/native/shell'

// Older versions of Safari only have this API with the webkit prefix.
declare global {
  interface Document {
    webkitFullscreenEnabled?: boolean
    webkitFullscreenElement?: Element | null
    webkitExitFullscreen?(): void
  }
  interface HTMLElement {
    webkitRequestFullscreen?(): void
  }
}

const CHANGES = ['fullscreenchange', 'webkitfullscreenchange']

const isOn = (): boolean => Boolean(document.fullscreenElement ?? document.webkitFullscreenElement)

async function toggle(): Promise<void> {
  if (isOn()) return document.exitFullscreen ? document.exitFullscreen() : document.webkitExitFullscreen?.()
  const page = document.documentElement
  try {
    await (page.requestFullscreen ? page.requestFullscreen() : page.webkitRequestFullscreen?.())
  } catch (reason) {
    console.warn('进入全屏失败:', reason)
  }
}

export function useFullscreen() {
  const isFullscreen = shallowRef(isOn())
  const follow = () => (isFullscreen.value = isOn())
  onMounted(() => CHANGES.forEach((change) => document.addEventListener(change, follow)))
  onUnmounted(() => CHANGES.forEach((change) => document.removeEventListener(change, follow)))
  const isOffered = Boolean(document.fullscreenEnabled || document.webkitFullscreenEnabled)
  // Android's native shell claims to support full screen, but leaves it at once.
  return { supported: isOffered && !isNativeApp(), isFullscreen, toggle }
}
