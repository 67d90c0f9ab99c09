import { enumLabel, enumLabelTable } from '@/app/labels/enum-labels'

/** The name of an honour, such as a tournament's champion. */
export const roleTitleLabel = (titleId: string): string => enumLabel('RoleTitleId', titleId)

/** Like `roleTitleLabel`, but also accepts a name, as the backend may send a name instead of an id. */
export const roleTitleText = (title: string): string => enumLabelTable('RoleTitleId').get(title) ?? title
