import { apiClient } from '@/app/http/api-client'
import { deed } from '@/app/sending/deed'
import { markSurveyPassed, markSurveyRequired } from '@/app/session/survey-gate'

export interface Survey {
  required: boolean // the player must answer before anything else
  submitted: boolean
  enabled: boolean
  trigger_day: number // the survey is required from this `account_day` on
  account_day: number
  title: string
  intro: string
  questions: SurveyQuestion[]
}

interface Question {
  id: string
  title: string
  required: boolean
}

interface Choice extends Question {
  options: { id: string; label: string }[]
}

export type SurveyQuestion =
  | (Choice & { kind: 'single' })
  | (Choice & { kind: 'multi'; max_selections: number })
  | (Question & { kind: 'scale'; min: number; max: number; labels?: Record<string, string> }) // value → label
  | (Question & { kind: 'text'; max_length: number })

/** Answers by question id. Untouched questions are absent; a cleared answer is '' or []. */
export type SurveyAnswers = Record<string, string | string[] | number>

const fetchCurrentSurvey = () => apiClient.get<Survey>('/survey/current')

export async function refreshSurveyGate(): Promise<Survey> {
  const survey = await fetchCurrentSurvey()
  if (survey.required) markSurveyRequired()
  else markSurveyPassed()
  return survey
}

export const submitSurvey = deed(
  'survey',
  'pregame.survey.ctx_submit',
  ({ post }, answers: SurveyAnswers) => post<unknown>('/survey/current/submit', { answers }),
  {
    look: async () => ((await fetchCurrentSurvey()).submitted ? {} : null),
  },
)
