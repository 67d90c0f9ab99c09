/** A state that is shown by a colour, from `default` (nothing special) to `danger`. */
export type StatusTone = 'default' | 'info' | 'good' | 'warn' | 'danger'
