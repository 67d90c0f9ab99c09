/*
 * Compares the paths written in the client's source with the operations the server offers, by
 * searching the source as text. Files that mention a request helper are searched for paths, and
 * the match is checked both ways: nothing asked without an answer, nothing answered without being
 * asked. The same texts then show whether each exported API function is named elsewhere.
 */
import { expect, test } from 'vitest'
import { OPEN_OPERATIONS, SIGNED_OPERATIONS } from './all'

const sources = Object.entries(
  import.meta.glob<string>(['/src/**/*.{ts,vue}', '!/src/**/*.test.ts', '!/src/**/testing/**'], {
    eager: true,
    query: '?raw',
    import: 'default',
  }),
)
const callers = sources.filter(([, source]) => /\b(apiClient|rawAuthPost|EventSource)\b|\bdeed[<(]/.test(source))

/** The client's code doesn't name these operations: the city sends their addresses, and the browser opens them. */
const OPENED_BY_ADDRESS = [
  'GET /community-pictures/{name}',
  'GET /game/phone-media/{id}/asset',
  'GET /checkout/{token}',
  'POST /checkout/{token}/{outcome}',
]

/**
 * `/role/${id}` and `/role/{role_id}` both become `/role/{}`.
 */
const shapeOf = (path: string) => path.replace(/\$?\{.*?\}/g, '{}')

/** Whether two paths match. The client's `/phone/apps/${id}` also fits the city's `/phone/apps/jobs`. */
const fits = (asked: string, answered: string) =>
  new RegExp(`^${shapeOf(asked).replaceAll('{}', '[^/]+')}$`).test(shapeOf(answered))

test('the local server supports every request of the client, and has no unused operations', () => {
  // Drops a leading `/api`, so '/api/auth/me' counts as '/auth/me'.
  const written = callers.flatMap(([, source]) => [
    ...source.matchAll(/['`}](?:\/api(?=\/))?(\/(?!api)[a-z][\w/${}-]*)/g),
  ])
  const asked = [...new Set(written.map(([, path = '']) => path))]
  const answered = Object.keys({ ...OPEN_OPERATIONS, ...SIGNED_OPERATIONS })
  const pathOf = (operation: string) => operation.split(' ')[1] ?? ''

  expect(asked.filter((path) => !answered.some((operation) => fits(path, pathOf(operation))))).toEqual([])
  // `toEqual` also compares the order, so the exceptions must be listed in the order of the
  // operation tables.
  expect(answered.filter((operation) => !asked.some((path) => fits(path, pathOf(operation))))).toEqual(
    OPENED_BY_ADDRESS,
  )
})

test('every function of the API client is used', () => {
  // A mention in any other source file counts as use, even in a comment.
  const uncalled = callers
    .filter(([file]) => file.startsWith('/src/app/api/'))
    .flatMap(([file, source]) =>
      [...source.matchAll(/^export (?:const|(?:async )?function) (\w+)/gm)]
        .map(([, name = '']) => name)
        .filter((name) => !sources.some(([other, text]) => other !== file && new RegExp(`\\b${name}\\b`).test(text))),
    )
  expect(uncalled).toEqual([])
})
