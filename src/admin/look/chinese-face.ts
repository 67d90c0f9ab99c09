import { loadCode } from '@/app/waiting/code-files'

/**
 * Loads a Chinese font if the system has none. Otherwise the console uses the system's fonts, because even the
 * stylesheet of a Chinese font is large.
 */
export function ensureChineseFace(): void {
  const pen = document.createElement('canvas').getContext('2d')
  if (!pen) return
  pen.font = '100px sans-serif'
  // A Chinese character is exactly as wide as the font size. The box for a missing character has another width.
  if (Math.round(pen.measureText('城').width) !== 100)
    loadCode(() => import('@fontsource-variable/noto-sans-sc/wght.css')).catch(() => {})
}
