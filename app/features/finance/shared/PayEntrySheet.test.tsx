// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { AccountOverview, FinanceAccount, FinanceEntry } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { financeKeys } from '../api/keys.ts';
import { PayEntrySheet } from './PayEntrySheet.tsx';

// Stands in for the session, so no provider is needed. Pix is linked to the account "bank", which
// the tests use to tell the account of the payment method from the default one.
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({
    company: {
      timezone: 'America/Sao_Paulo',
      settings: { payment: { methods: [{ type: 'pix', accountId: 'bank' }] } },
    },
  }),
}));

const account = (id: string, more: Partial<FinanceAccount> = {}) =>
  ({ id, name: id, isActive: true, isDefault: false, balanceCents: 0, ...more }) as FinanceAccount;
/**
 * Has neither an account nor a payment method, so that the sheet has to find the account itself.
 * The amount is in cents: 3,000.00.
 */
const rent = {
  id: 'rent',
  type: 'expense',
  description: 'Aluguel',
  amountCents: 3_000_00,
  dueDate: '2025-03-05',
  accountId: null,
  paymentMethod: null,
  lockedReason: null,
} as FinanceEntry;

/** Returns a cache in which the bill is up to date. */
function cacheWithRent() {
  // With a stale time of a minute, the seeded entry counts as fresh and isn't fetched on mount.
  // The `fetch` stubs therefore needn't answer for it.
  const cache = new QueryClient({ defaultOptions: { queries: { staleTime: 60_000 } } });
  cache.setQueryData(financeKeys.entry(rent.id), rent);
  return cache;
}

// Unmounts the sheet and restores the real `fetch`, so that no stub reaches the next test.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test('accounts that are read again leave alone what the user has chosen', async () => {
  const sent = vi.fn<(payment: unknown) => void>();
  // Expects a JSON body, as only the payment should be sent here: entry and accounts both come
  // from the cache.
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    sent(JSON.parse(String(body)));
    return Response.json(rent);
  });
  const cache = cacheWithRent();
  // Writes the accounts to the cache as a new read would. A different balance makes the data
  // change while the accounts stay the same.
  const showAccounts = (drawerCents: number) =>
    cache.setQueryData<Pick<AccountOverview, 'accounts'>>(financeKeys.accounts(false), {
      accounts: [
        account('drawer', { isDefault: true, balanceCents: drawerCents }),
        account('bank'),
        account('safe'),
      ],
    });
  showAccounts(0);
  render(
    <QueryClientProvider client={cache}>
      <PayEntrySheet entry={rent} onClose={() => {}} />
    </QueryClientProvider>,
  );

  const from = screen.getByLabelText<HTMLSelectElement>('Saiu da conta');
  // Nothing is chosen yet, so the default account applies.
  expect(from.value).toBe('drawer');
  await userEvent.selectOptions(screen.getByLabelText('Forma de pagamento'), 'Pix');
  // The payment method brings its linked account along.
  expect(from.value).toBe('bank');
  // Chosen by hand and neither the default nor the account of Pix, so any reset would show in the
  // payment that is sent.
  await userEvent.selectOptions(from, 'safe');
  fireEvent.change(screen.getByLabelText('Pago em'), { target: { value: '2025-02-28' } });
  // The new balance arrives after all choices are made. `void` drops the return value, so the
  // callback gives `act` nothing.
  act(() => void showAccounts(500_00));

  await userEvent.click(screen.getByRole('button', { name: 'Confirmar pagamento' }));
  await waitFor(() => expect(sent).toHaveBeenCalledOnce());
  expect(sent.mock.lastCall?.[0]).toMatchObject({
    paidAt: '2025-02-28',
    paymentMethod: 'pix',
    accountId: 'safe',
  });
});

test('a payment waits for the accounts, so that it leaves the one of its payment method', async () => {
  const sent = vi.fn<(payment: unknown) => void>();
  // Replaced by the `resolve` of the pending request once the accounts are asked for, which lets
  // the test decide when they arrive.
  let sendAccounts = () => {};
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit) => {
    if (method === 'POST') {
      sent(JSON.parse(String(body)));
      return Response.json(rent);
    }
    // Holds back the answer to any request that isn't a POST. Only the entry is in the cache, so
    // the accounts have to be fetched.
    await new Promise<void>((resolve) => {
      sendAccounts = resolve;
    });
    return Response.json({ accounts: [account('drawer', { isDefault: true }), account('bank')] });
  });
  render(
    <QueryClientProvider client={cacheWithRent()}>
      <PayEntrySheet entry={rent} onClose={() => {}} />
    </QueryClientProvider>,
  );
  const confirm = screen.getByRole<HTMLButtonElement>('button', { name: 'Confirmar pagamento' });
  await userEvent.selectOptions(screen.getByLabelText('Forma de pagamento'), 'Pix');
  // Clicked while the accounts are still on their way: the click must not send a payment, as the
  // account linked to Pix can't be selected yet.
  await userEvent.click(confirm);
  expect(sent).not.toHaveBeenCalled();

  sendAccounts();
  await waitFor(() => expect(confirm.disabled).toBe(false));
  // The same button works once it is enabled. The payment must name "bank", although Pix was
  // picked before the accounts were there and "drawer" is the default.
  await userEvent.click(confirm);
  await waitFor(() => expect(sent).toHaveBeenCalledOnce());
  expect(sent.mock.lastCall?.[0]).toMatchObject({ paymentMethod: 'pix', accountId: 'bank' });
});

test('it closes over what another device has paid meanwhile', async () => {
  // Refuses the payment with a conflict, as when the bill is already paid. Other requests get an
  // empty list of accounts, which is enough for the button to become enabled.
  vi.stubGlobal('fetch', async (_url: string, { method }: RequestInit) =>
    method === 'POST'
      ? Response.json(
          { error: { code: 'CONFLICT', message: 'Este lançamento já está pago.' } },
          { status: 409 },
        )
      : Response.json({ accounts: [] }),
  );
  const onClose = vi.fn();
  render(
    <QueryClientProvider client={cacheWithRent()}>
      <PayEntrySheet entry={rent} onClose={onClose} />
    </QueryClientProvider>,
  );
  const confirm = screen.getByRole<HTMLButtonElement>('button', { name: 'Confirmar pagamento' });
  await waitFor(() => expect(confirm.disabled).toBe(false));
  await userEvent.click(confirm);
  // The conflict closes the sheet just as a payment would, since there is nothing left to pay.
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
});
