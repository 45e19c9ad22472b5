/*
 * Checks which account holds a Pix payment after the assignment, opening date or activity of
 * accounts has changed. `pixOf` builds a store in an in-memory database and returns `give`, `lies`
 * and `change`, which share that database. `give` and `change` write first and then call
 * `updateMoneyRoutes`, because `accountIdReader` takes the order of accounts from the saved
 * routes. Days in `lies` are the days on which money arrives.
 */
import { randomUUID } from 'node:crypto';
import { type DayKey, readSettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { openDatabase } from '../database/openDatabase.ts';
import { createStore } from '../stores/createStore.ts';
import { stores } from '../stores/stores.ts';
import { financeAccounts, plainAccount } from './accounts.ts';
import { accountIdReader, updateMoneyRoutes } from './moneyRoutes.ts';

/**
 * Creates a store with the accounts "a", "b" and so on, to which Pix is assigned one after the other. `firstDays`:
 * their opening dates.
 */
function pixOf(...firstDays: (DayKey | null)[]) {
  const db = openDatabase('memory');
  const { id: companyId } = createStore(db, { name: 'Loja' });
  const accounts = firstDays.map((openingDate, place) => {
    const name = 'abc'[place] ?? '';
    const account = { ...plainAccount, id: randomUUID(), companyId, name, openingDate };
    return financeAccounts.put(db, account);
  });
  const idOf = (name: string) => accounts.find((each) => each.name === name)?.id ?? expect.fail();
  const give = (name: string | null) => {
    const { payment } = readSettings(stores.get(db, companyId)?.settings ?? {});
    const accountId = name && idOf(name);
    const methods = payment.methods.map((method) =>
      method.id === 'pix' ? { ...method, accountId } : method,
    );
    stores.change(db, companyId, { settings: { payment: { ...payment, methods } } });
    updateMoneyRoutes(db, companyId);
  };
  // The order of assignment matters: with "a", then "b", the route saves [a, b], and the reader
  // searches it from the end.
  for (const { name } of accounts) give(name);
  const lies = (...days: DayKey[]) => {
    // The reader keeps the accounts and routes it loaded when it was created, so each call of
    // `lies` needs a new one.
    const accountOf = accountIdReader(db, companyId);
    return days.map((landsOn) => {
      const id = accountOf({ route: 'pix', landsOn, keptIn: null });
      return financeAccounts.get(db, id)?.name ?? null;
    });
  };
  const change = (name: string, to: Parameters<typeof financeAccounts.change>[2]) => {
    financeAccounts.change(db, idOf(name), to);
    updateMoneyRoutes(db, companyId);
  };
  return { give, lies, change };
}

test('a new bank takes over from its first day, and the old one keeps what it received', () => {
  const { give, lies } = pixOf(null, '2026-03-05');
  expect(lies('2026-03-04', '2026-03-05')).toEqual(['a', 'b']);

  // The app first removes Pix from the old account, so for a moment Pix has no account.
  give(null);
  expect(lies('2026-03-04', '2026-03-05')).toEqual([null, null]);
  // Before this call the route is [a, b, null]. Assigning "b" drops the null and the earlier "b",
  // which leaves [a, b] again.
  give('b');
  expect(lies('2026-03-04', '2026-03-05')).toEqual(['a', 'b']);
});

test('a first day that is corrected moves what came around it, whichever account has followed since', () => {
  const { lies, change } = pixOf(null, '2026-03-05', '2026-03-10');
  change('b', { openingDate: '2026-03-03' });
  expect(lies('2026-03-02', '2026-03-04', '2026-03-11')).toEqual(['a', 'b', 'c']);
  // On the 12th both "b" and "c" are open. "c" gets the money because it was assigned later,
  // although "b" now has the later opening date.
  change('b', { openingDate: '2026-03-12' });
  expect(lies('2026-03-04', '2026-03-11', '2026-03-12')).toEqual(['a', 'c', 'c']);
});

test('money from before the balance of its only account began is part of that', () => {
  // No account is open on the 1st, so the reader falls back to the first one in the route.
  expect(pixOf('2026-03-05').lies('2026-03-01')).toEqual(['a']);
});

test('an archived account gets nothing more, not even what was sold before and is booked late', () => {
  const { lies, change } = pixOf(null, '2026-03-05');
  change('a', { isActive: false });
  // The reader leaves out archived accounts, so "b" is the first one left and gets even money from
  // before its opening date.
  expect(lies('2026-03-01')).toEqual(['b']);
});
