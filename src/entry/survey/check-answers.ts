import type { Survey, SurveyAnswers, SurveyQuestion } from '@/app/api/survey'
import { reportDisplayGap } from '@/app/labels/display-gaps'

export const PROBLEM_TEXTS = {
  required_field: 'pregame.survey.required_field',
  multi_limit: 'pregame.survey.multi_limit',
}

export type Problem = keyof typeof PROBLEM_TEXTS

const KINDS = new Set<string>(['single', 'multi', 'scale', 'text'])

const isEmpty = (answer: SurveyAnswers[string] | undefined): boolean =>
  answer === undefined || answer === '' || (Array.isArray(answer) && !answer.length)

function problemOf(question: SurveyQuestion, answer: SurveyAnswers[string] | undefined): Problem | null {
  if (!KINDS.has(question.kind)) {
    reportDisplayGap('survey.question_kind', question.kind)
    return null // the page has no field for such a question, so no answer is required here
  }
  if (question.required && isEmpty(answer)) return 'required_field'
  const tooMany = question.kind === 'multi' && Array.isArray(answer) && answer.length > question.max_selections
  return tooMany ? 'multi_limit' : null
}

export function validateSurvey({ questions }: Survey, answers: SurveyAnswers): Map<string, Problem> {
  const problems = new Map<string, Problem>()
  for (const question of questions) {
    const problem = problemOf(question, answers[question.id])
    if (problem) problems.set(question.id, problem)
  }
  return problems
}
