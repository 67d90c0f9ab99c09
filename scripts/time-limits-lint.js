// Gives oxlint two of ESLint's rules. With them, `.oxlintrc.json` forbids `fetch`, `import()` and the like outside of
// `src/app/waiting/`, which limits how long the client waits for anything.
import { builtinRules } from 'eslint/use-at-your-own-risk'

export default {
  meta: { name: 'time-limits' },
  rules: { syntax: builtinRules.get('no-restricted-syntax'), globals: builtinRules.get('no-restricted-globals') },
}
