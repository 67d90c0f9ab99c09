import { enumLabel, enumLabelTable } from '@/app/labels/enum-labels'

/** The name of an honour, such as a tournament's champion. */
export const roleTitleLabel = (titleId: string): string => enumLabel('RoleTitleId', titleId)

/** The same where the backend may have written the title out. */
export const roleTitleText = (title: string): string => enumLabelTable('RoleTitleId').get(title) ?? title
