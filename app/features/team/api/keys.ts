const team = ['team'] as const;

export const teamKeys = {
  members: [...team, 'members'] as const,
  invites: [...team, 'invites'] as const,
  sellers: [...team, 'sellers'] as const,
};
