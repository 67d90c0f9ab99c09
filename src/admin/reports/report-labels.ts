import { enumLabelTable } from '@/app/labels/enum-labels'

/** Empty for a value that this client does not know: the report can be read and closed all the same. */
export const reportLabel = (table: 'ReportStatus' | 'ReportReason' | 'ReportTargetKind', value: string): string =>
  enumLabelTable(table).get(value) ?? ''
