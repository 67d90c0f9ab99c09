import { loadCode } from '@/app/waiting/code-files'

/** The console is written in the system's faces. Only a system without Chinese is sent ours, whose list alone is heavy. */
export function ensureChineseFace(): void {
  const pen = document.createElement('canvas').getContext('2d')
  if (!pen) return
  pen.font = '100px sans-serif'
  // A character fills its square; the box that stands in for a missing one does not.
  if (Math.round(pen.measureText('城').width) !== 100)
    loadCode(() => import('@fontsource-variable/noto-sans-sc/wght.css')).catch(() => {})
}
