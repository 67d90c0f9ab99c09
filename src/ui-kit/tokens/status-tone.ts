/** How well something stands, from nothing to say to a danger. Each tone has a colour of its own. */
export type StatusTone = 'default' | 'info' | 'good' | 'warn' | 'danger'
