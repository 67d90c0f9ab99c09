/** Rows and label-value pairs for lists, such as a home's furniture. Their texts are ready to be shown. */
import { translate } from '@/app/messages/catalogue'
import type { StatusTone } from '@/ui-kit/tokens/status-tone'

export interface Chip {
  text: string
  tone: StatusTone
  icon?: string
}

export interface Row {
  key: string | number
  title: string
  lines?: string[] // below the title
  chips?: Chip[] // below the lines
  bar?: { value: number; label: string; status?: 'good' | 'warn' | 'danger' }
  side?: string
  sideTone?: StatusTone
  sideNote?: string // below `side`
  status?: Chip // at the end of the row
  tone?: StatusTone
  icon?: string
  picture?: string | null // shown instead of the icon
}

export interface Fact {
  label: string
  value: string
}

export const fact = (labelKey: string, value: string): Fact => ({ label: translate(labelKey), value })

export const byName = (a: { name: string }, b: { name: string }): number => a.name.localeCompare(b.name, 'zh-CN')
