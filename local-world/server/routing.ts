/** Finds the operation that a request asks for, checks that the caller may use it, and runs it. */
import { findResident, type Backend, type Citizen } from '../backend'
import { refuse } from '../ground/refusal'
import type { Account } from '../memory'
import { OPEN_OPERATIONS, SIGNED_OPERATIONS } from '../requests/all'
import type { Call, Operations } from '../requests/operation'
import type { Bearer } from '../sign-in/sessions'
import { owesSurvey } from '../state/account/survey'

const BEFORE_THE_SURVEY = /^\/(survey\/|auth\/(?!select-role))/

export function operate(method: string, path: string, call: Omit<Call, 'path'>, bearer: Bearer | null): unknown {
  const open = findOperation(OPEN_OPERATIONS, method, path)
  if (open) return open.operation({ ...call, path: open.pathValues })

  const signed = findOperation(SIGNED_OPERATIONS, method, path) ?? refuse(404, 'Not Found', 'Not Found')
  const { account, session } = bearer ?? refuse(401, 'Please sign in.', '请先登录。')
  const { backend } = call
  if (path.startsWith('/admin/') && !account.operator)
    refuse(403, 'Only operators may do this.', '只有管理员可以这样做。')
  if (owesSurvey(backend.memory, account) && !BEFORE_THE_SURVEY.test(path)) {
    refuse(428, 'A short survey comes first.', '请先完成问卷。')
  }
  return signed.operation({
    ...call,
    path: signed.pathValues,
    account,
    session,
    watched: (role) => residentOf(backend, account, role),
    played: (role) => ownResidentOf(backend, account, role),
  })
}

function residentOf({ memory }: Backend, account: Account, id: string): Citizen {
  const found =
    findResident(memory, id) ?? refuse(404, 'This resident is not in the city any more.', '这个角色已经不在城里了。')
  if (found.resident.owner === account.id || account.operator) return found
  return refuse(403, 'This resident belongs to somebody else.', '这个角色不属于你。')
}

function ownResidentOf(backend: Backend, account: Account, id: string): Citizen {
  const found = residentOf(backend, account, id)
  if (found.resident.owner === account.id) return found
  return refuse(403, 'You can only watch this resident.', '你只能旁观这个角色。')
}

function findOperation<Given>(operations: Operations<Given>, method: string, path: string) {
  const segments = path.split('/')
  for (const [name, operation] of Object.entries(operations)) {
    const [verb, pattern = ''] = name.split(' ')
    const pathValues = verb === method ? match(pattern.split('/'), segments) : null
    if (pathValues) return { operation, pathValues }
  }
  return null
}

function match(pattern: string[], segments: string[]): Record<string, string> | null {
  if (pattern.length !== segments.length) return null
  const pathValues: Record<string, string> = {}
  for (const [index, part] of pattern.entries()) {
    const segment = segments[index]!
    if (part.startsWith('{')) pathValues[part.slice(1, -1)] = safeDecode(segment)
    else if (part !== segment) return null
  }
  return pathValues
}

function safeDecode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
