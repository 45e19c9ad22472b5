/**
 * Defines the query keys of the team, which share one prefix.
 */
const team = ['team'] as const;

export const teamKeys = {
  members: [...team, 'members'] as const,
  people: [...team, 'people'] as const,
  invites: [...team, 'invites'] as const,
  sellers: [...team, 'sellers'] as const,
};
