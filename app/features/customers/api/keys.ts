const customers = ['customers'] as const;

export const customerKeys = {
  all: customers,
  list: (query: object) => [...customers, 'list', query] as const,
  count: [...customers, 'count'] as const,
  /** Number of customers that a search without filter finds. */
  matchCount: (search: string) => [...customers, 'match-count', search] as const,
  detail: (id: string) => [...customers, 'detail', id] as const,
  orders: (id: string) => [...customers, 'orders', id] as const,
  account: (id: string) => [...customers, 'account', id] as const,
  birthdays: (month: number) => [...customers, 'birthdays', month] as const,
  /** Search for other customers with the same phone number. */
  phoneCheck: (digits: string) => [...customers, 'phone-check', digits] as const,
};
