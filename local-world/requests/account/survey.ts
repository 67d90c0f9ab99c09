/** The survey that players may have to answer before they can go on playing. */
import { answerSurvey, survey } from '../../state/account/survey'
import { DONE, type Operations } from '../operation'

export const surveys: Operations = {
  'GET /survey/current': ({ backend, account }) => survey(backend.memory, account),

  'POST /survey/current/submit': ({ backend, account, body }) => {
    answerSurvey(backend.memory, account, body.record('answers'))
    return DONE
  },
}
