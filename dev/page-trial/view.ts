/** Reads from a page what the trial checks. */
import type { Page } from 'playwright-core'
import type { SceneCanvasElement } from '../scene/city-view-of'

export interface View {
  screens: string[]
  waits: string[] // texts of the loading signs
  complaints: string[] // texts of the error messages
  deadEnds: string[] // error messages with no button or link beside them, and no advice to refresh
  painted: number // number of large canvases that show a picture: the live city, its map
  drafts: string[] // texts in the fields
}

const WAITING = [
  '.app-boot[role=status]',
  '.px-state [role=status]',
  '[role=status][aria-label]',
  '.loading-card',
  '.is-loading',
  '[aria-busy=true]',
  'body:not(:has([role=alert])) .late-screen', // beside an error message, the loading bar may stay
].join()

/** Fields that accept any text, unlike those for an e-mail address or a number. */
export const FIELDS = 'textarea, input:is([type=text], :not([type]))'

export const viewOf = (page: Page): Promise<View> =>
  page.evaluate(
    ([waiting, fields]) => {
      const shown = <Found extends Element>(signs: string) =>
        [...document.querySelectorAll<Found & Element>(signs)].filter((element) => {
          const { top, bottom } = element.getBoundingClientRect()
          return element.checkVisibility({ visibilityProperty: true }) && top < innerHeight && bottom > 0
        })
      const words = ({ ariaLabel, innerText, className }: HTMLElement) =>
        ariaLabel ?? (innerText.replace(/\s+/g, ' ').trim() || className)
      const alerts = shown<HTMLElement>('[role=alert], .boot__words') // the loading card must offer a button, too
      const isDeadEnd = (alert: HTMLElement) =>
        !alert.parentElement?.querySelector('button, a') && !/refresh|刷新/.test(alert.innerText)
      const isPainted = (canvas: HTMLCanvasElement) => {
        const city = canvas.closest<SceneCanvasElement>('.scene-canvas')?.cityView
        if (city) return city.getActiveScene() !== null
        if (!canvas.width || canvas.clientWidth < 200) return false
        const pixels = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data
        return pixels?.some((value) => value > 0) ?? false
      }
      return {
        screens: shown<HTMLElement>('[data-screen-id]').map(({ dataset }) => dataset.screenId ?? ''),
        waits: shown<HTMLElement>(waiting!).map(words),
        complaints: alerts.map(words),
        deadEnds: alerts.filter(isDeadEnd).map(words),
        painted: shown<HTMLCanvasElement>('canvas').filter(isPainted).length,
        drafts: shown<HTMLTextAreaElement>(fields!).map(({ value }) => value),
      }
    },
    [WAITING, FIELDS],
  )
