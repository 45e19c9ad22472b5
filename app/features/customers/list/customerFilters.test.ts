/*
 * Checks how the customer list's query string is read, including the defaults for missing or
 * unknown values.
 */
import { expect, test } from 'vitest';
import { readCustomerFilters } from './customerFilters.ts';

// `constructor` is a property that plain objects inherit, so it must be rejected too.
test.each([
  { address: '', filter: 'all', sort: 'name' },
  { address: 'filtro=debtors', filter: 'debtors', sort: 'balance_asc' },
  { address: 'filtro=debtors&ordem=recent', filter: 'debtors', sort: 'recent' },
  { address: 'filtro=constructor&ordem=x', filter: 'all', sort: 'name' },
])('"$address" lists $filter by $sort', ({ address, ...shown }) => {
  expect(readCustomerFilters(new URLSearchParams(address))).toEqual(shown);
});
