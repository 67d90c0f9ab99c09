/** The survey that players may have to answer before they can play: who is asked, and which answers are valid. */
import type { Survey, SurveyQuestion } from '@/app/api/survey'
import { REAL_DAY } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Locale, Pair } from '../../ground/words'
import type { Account, Memory } from '../../memory'
import { SURVEY } from '../../texts/survey'

const ASKED_FROM_DAY = 3

const accountDay = (createdAt: string) => Math.floor((Date.now() - Date.parse(createdAt)) / REAL_DAY) + 1

const choices = (options: Record<string, Pair>, locale: Locale) =>
  Object.entries(options).map(([id, label]) => ({ id, label: label[locale] }))

const questions = (locale: Locale): SurveyQuestion[] =>
  SURVEY.questions.map((question): SurveyQuestion => {
    const { id, required, title } = question
    const head = { id, required, title: title[locale] }
    switch (question.kind) {
      case 'single':
        return { ...head, kind: 'single', options: choices(question.options, locale) }
      case 'multi':
        return { ...head, kind: 'multi', options: choices(question.options, locale), max_selections: question.most }
      case 'scale':
        return {
          ...head,
          kind: 'scale',
          min: 1,
          max: 5,
          labels: Object.fromEntries(Object.entries(question.labels).map(([value, label]) => [value, label[locale]])),
        }
      case 'text':
        return { ...head, kind: 'text', max_length: question.longest }
    }
  })

/** Whether the account must answer the survey. Operators needn't, so that they can always switch it off. */
export const owesSurvey = ({ surveyRequired }: Memory, { surveyAnswers, email, operator, createdAt }: Account) =>
  surveyRequired && !surveyAnswers && email !== null && !operator && accountDay(createdAt) >= ASKED_FROM_DAY

export function survey(memory: Memory, account: Account): Survey {
  const { locale, surveyAnswers, createdAt } = account
  return {
    required: owesSurvey(memory, account),
    submitted: surveyAnswers !== null,
    enabled: memory.surveyRequired,
    trigger_day: ASKED_FROM_DAY,
    account_day: accountDay(createdAt),
    title: SURVEY.title[locale],
    intro: SURVEY.intro[locale],
    questions: questions(locale),
  }
}

function fits(question: SurveyQuestion, answer: unknown): boolean {
  if (answer === undefined || answer === '' || (Array.isArray(answer) && !answer.length)) return !question.required
  switch (question.kind) {
    case 'single':
      return question.options.some(({ id }) => id === answer)
    case 'multi':
      return (
        Array.isArray(answer) &&
        answer.length <= question.max_selections &&
        answer.every((choice) => question.options.some(({ id }) => id === choice))
      )
    case 'scale':
      return typeof answer === 'number' && answer >= question.min && answer <= question.max
    case 'text':
      return typeof answer === 'string' && answer.length <= question.max_length
  }
}

export function answerSurvey(memory: Memory, account: Account, given: Record<string, unknown>) {
  if (account.surveyAnswers) refuse(409, 'You have answered already. Thank you!', '你已经回答过了，谢谢！')
  const asked = survey(memory, account).questions
  if (asked.some((question) => !fits(question, given[question.id])))
    refuse(400, 'Please answer every required question.', '请回答所有必答题。')
  account.surveyAnswers = Object.fromEntries(asked.flatMap(({ id }) => (id in given ? [[id, given[id]]] : [])))
}
