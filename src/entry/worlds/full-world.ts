import type { WorldSummary } from '@/app/api/worlds'

/** A newcomer then needs an invitation. */
export const isFull = ({ public_role_count, max_roles }: Pick<WorldSummary, 'public_role_count' | 'max_roles'>) =>
  public_role_count >= max_roles
