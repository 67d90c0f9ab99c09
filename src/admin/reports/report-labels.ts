import { enumLabelTable } from '@/app/labels/enum-labels'

/** A value's label. Empty if this client doesn't know the value, so that the report can still be read and closed. */
export const reportLabel = (table: 'ReportStatus' | 'ReportReason' | 'ReportTargetKind', value: string): string =>
  enumLabelTable(table).get(value) ?? ''
