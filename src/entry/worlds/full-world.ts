import type { WorldSummary } from '@/app/api/worlds'

/** A full city takes new residents only with an invitation. */
export const isFull = ({ public_role_count, max_roles }: Pick<WorldSummary, 'public_role_count' | 'max_roles'>) =>
  public_role_count >= max_roles
