// Gives oxlint two of ESLint's rules. With them, `.oxlintrc.json` forbids `fetch`, `import()` and the like, except in
// the modules that limit how long the client waits, such as those of `src/app/waiting/`.
import { builtinRules } from 'eslint/use-at-your-own-risk'

export default {
  meta: { name: 'time-limits' },
  rules: { syntax: builtinRules.get('no-restricted-syntax'), globals: builtinRules.get('no-restricted-globals') },
}
