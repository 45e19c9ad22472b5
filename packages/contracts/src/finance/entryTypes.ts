/**
 * One list provides both the values for validation and the type.
 */
export const entryTypes = ['income', 'expense'] as const;
export type EntryType = (typeof entryTypes)[number];
