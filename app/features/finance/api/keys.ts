import type { DayKey } from '@torvi/contracts';

const finance = ['finance'] as const;
/** Prefix of all data about the cash register. Live events from the server refresh everything below it. */
const cash = [...finance, 'cash'] as const;
const accountLists = [...finance, 'accounts'] as const;
const statements = (accountId: string) => [...finance, 'account-statement', accountId] as const;

/** Cache keys of all finance data. They share the prefix `finance`, so that everything can be refreshed at once. */
export const financeKeys = {
  all: finance,
  entries: (filters: object) => [...finance, 'entries', filters] as const,
  entryPage: (filters: object) => [...finance, 'entries', filters, 'page'] as const,
  entry: (id: string) => [...finance, 'entry', id] as const,
  categories: [...finance, 'categories'] as const,
  cashSession: (id: string | undefined) => [...cash, 'session', id] as const,
  currentCash: [...cash, 'current'] as const,
  closedCash: (page: number) => [...cash, 'closed', page] as const,
  accountLists,
  accounts: (includeArchived: boolean) => [...accountLists, { includeArchived }] as const,
  statements,
  statement: (accountId: string, from?: DayKey, to?: DayKey) =>
    [...statements(accountId), from ?? null, to ?? null] as const,
  /** Imported bank statement files. `statement` is for the account statements made from the store's own records. */
  bankStatements: (accountId: string) => [...finance, 'bank-statements', accountId] as const,
  bankLines: (accountId: string, status: string) =>
    [...finance, 'bank-lines', accountId, status] as const,
  entriesOfAmount: (query: object) => [...finance, 'entries-of-amount', query] as const,
  goal: (month: string) => [...finance, 'goal', month] as const,
  goals: [...finance, 'goals'] as const,
  recurrences: [...finance, 'recurrences'] as const,
  cashflow: (days: string) => [...finance, 'cashflow', days] as const,
  transfers: (query: object) => [...finance, 'transfers', query] as const,
  dre: (params: object) => [...finance, 'dre', params] as const,
  xray: (month: string) => [...finance, 'xray', month] as const,
};
