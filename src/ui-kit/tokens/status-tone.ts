export type StatusTone = 'default' | 'info' | 'good' | 'warn' | 'danger'
