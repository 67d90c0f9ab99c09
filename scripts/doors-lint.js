// Two of ESLint's rules that `.oxlintrc.json` needs for the doors of `src/app/waiting/`: oxlint runs them itself.
import { builtinRules } from 'eslint/use-at-your-own-risk'

export default {
  meta: { name: 'doors' },
  rules: { syntax: builtinRules.get('no-restricted-syntax'), globals: builtinRules.get('no-restricted-globals') },
}
