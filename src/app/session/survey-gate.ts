/** Stores whether the player must first answer the survey. Deleted when the session ends or is renewed. */
import { SURVEY_GATE } from './session-keys'

interface StoredSurveyGate {
  status: 'required' | 'passed'
}

export function readSurveyGate(): StoredSurveyGate | null {
  const text = localStorage.getItem(SURVEY_GATE)
  for (const status of ['required', 'passed'] as const) if (text === JSON.stringify({ status })) return { status }
  localStorage.removeItem(SURVEY_GATE)
  return null
}

const store = (gate: StoredSurveyGate) => localStorage.setItem(SURVEY_GATE, JSON.stringify(gate))

export const markSurveyRequired = (): void => store({ status: 'required' })
export const markSurveyPassed = (): void => store({ status: 'passed' })

/** Makes the router show the survey. Call it when a request was refused because the survey is due. */
export function handleSurveyRequired(): void {
  markSurveyRequired()
  window.dispatchEvent(new Event('survey:required'))
}

declare global {
  interface WindowEventMap {
    'survey:required': Event
  }
}
