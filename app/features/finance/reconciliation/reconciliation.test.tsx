// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type {
  FinanceAccount,
  FinanceEntry,
  StatementLine,
  StatementUploadResult,
} from '@torvi/contracts';
import { addDays, formatDayMonthYear, todayInZone } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { MatchChooserSheet } from './MatchChooserSheet.tsx';
import { StatementLineRow } from './StatementLineRow.tsx';
import { StatementUploadCard } from './StatementUploadCard.tsx';

// The session is reduced to the time zone. It is the same zone that the tests pass to
// `todayInZone`, so the tests and the components agree on which day is today.
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { timezone: 'America/Sao_Paulo' } }),
}));

// The tests share one document and one global `fetch`. Without this, a later test could find
// elements or get answers left by an earlier one.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Each call makes a new query client, so no test sees responses cached by another.
 */
const show = (children: ReactNode) =>
  render(<QueryClientProvider client={createQueryClient()}>{children}</QueryClientProvider>);

test('the chooser finds an entry behind hundreds of others, and leaves out what cannot be matched', async () => {
  // The description is also the id, so each entry needs a different one. Unless overridden, an
  // entry is an open expense of R$ 10,00 due 15 days before the line's date.
  const entry = (description: string, more: Partial<FinanceEntry> = {}) => ({
    id: description,
    type: 'expense',
    description,
    amountCents: 10_00,
    dueDate: '2025-03-05',
    status: 'pending',
    displayStatus: 'pending',
    ...more,
  });
  // The 200 fillers take up the first page exactly, which puts the 8 interesting entries on the
  // second. Among these, only "Frete de março" has the line's amount and is still free to match.
  // "Água" and "Internet com multa" are slightly lower; the others each break one condition, such
  // as being canceled, too far off in value, or paid without being late.
  const bills = [
    ...Array.from({ length: 200 }, (_, index) => entry(`Outra ${index}`)),
    entry('Já conciliada', { amountCents: 35_90, reconciled: true }),
    entry('Cancelada', { amountCents: 35_90, status: 'canceled' }),
    entry('Frete de março', { amountCents: 35_90 }),
    entry('Água', { amountCents: 34_00 }),
    entry('Aluguel', { amountCents: 72_00 }),
    entry('Água de fevereiro', { amountCents: 30_00, status: 'paid' }),
    entry('Internet com multa', { amountCents: 34_50, status: 'paid' }),
    entry('Telefone pago em dia', { amountCents: 34_50, status: 'paid', dueDate: '2025-03-20' }),
  ];
  vi.stubGlobal('fetch', async (address: string) => {
    // The base address is needed only because `URL` can't parse a relative address alone.
    const page = Number(new URL(address, 'http://shop.example').searchParams.get('page'));
    // Page 1 gives the entries 0 to 199, and page 2 the remaining 8.
    const items = bills.slice((page - 1) * 200, page * 200);
    return Response.json({ items, page, pageSize: 200, total: bills.length });
  });
  // The minus sign makes it money going out, to fit the expenses above. It gets no suggestions, so
  // what the sheet offers must come from the fetched pages.
  const line = { id: 'line', postedAt: '2025-03-20', amountCents: -35_90, description: 'PAGTO' };
  show(
    <MatchChooserSheet
      open
      onOpenChange={() => {}}
      ignoreButton={null}
      line={{ ...line, suggestions: [] } as unknown as StatementLine}
    />,
  );
  // Finding this entry proves that the second page was read. The check for absent entries has to
  // wait for it, since before that it would pass on an empty sheet.
  await screen.findByRole('button', { name: /Frete de março/ });
  expect(
    screen.queryByRole('button', { name: /conciliada|Cancelada|fevereiro|Telefone|Outra|Aluguel/ }),
  ).toBeNull();
  // Reads the first button in the section under a title. Currency formatting puts a non-breaking
  // space after "R$", which is replaced so that the patterns can use a normal one.
  const offeredUnder = (title: string) =>
    screen
      .getByText(title)
      .parentElement?.querySelector('button')
      ?.textContent?.replaceAll('\u00a0', ' ');
  expect(offeredUnder('Em aberto com outro valor')).toMatch(/^Água.*R\$ 34,00 → R\$ 35,90$/);
  expect(offeredUnder('Já pagas, sem a multa ou os juros')).toMatch(
    /^Internet com multa.*R\$ 34,50 → R\$ 35,90$/,
  );
});

test('a line of tomorrow can only be ignored', () => {
  // Calculated from the current day, so the line is in the future whenever the test runs.
  const postedAt = addDays(todayInZone('America/Sao_Paulo'), 1);
  const line = { id: 'line', postedAt, amountCents: -35_90, status: 'pending' };
  show(
    <StatementLineRow
      line={{ ...line, autoSuggestion: null, suggestions: [] } as unknown as StatementLine}
      canManage
      isBeingRead={false}
      onChoose={() => {}}
      onCreate={() => {}}
    />,
  );
  expect(screen.getByText(`Disponível a partir de ${formatDayMonthYear(postedAt)}`)).toBeDefined();
  // Comparing the full list of buttons also proves that matching, choosing and creating are
  // absent, although `canManage` is true.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['Ignorar']);
});

test.each([
  [
    'today',
    todayInZone('America/Sao_Paulo'),
    90_00,
    'Diferença de R$ 10,00: as linhas a conciliar',
  ],
  ['an unknown day', null, 90_00, 'Diferença de R$ 10,00: as linhas a conciliar'],
  ['an earlier day', '2025-03-31', 90_00, 'Diferença de R$ 10,00.'],
  ['today, when it agrees', todayInZone('America/Sao_Paulo'), 100_00, 'Os saldos batem.'],
])('a balance of %s explains a difference only where it can', async (_, day, cents, text) => {
  // The account has 100_00, so a bank balance of 90_00 leaves R$ 10,00 and one of 100_00 leaves
  // nothing. Only the date then decides whether the pending lines are mentioned.
  const result: StatementUploadResult = {
    imported: 1,
    duplicates: 0,
    bank: { balanceCents: cents, balanceDate: day },
    warnings: [],
  };
  vi.stubGlobal('fetch', async () => Response.json(result));
  show(<StatementUploadCard account={{ id: 'bank', balanceCents: 100_00 } as FinanceAccount} />);
  // The file's content doesn't matter, as the stubbed `fetch` returns the prepared result for it.
  await userEvent.upload(
    screen.getByLabelText('Arquivo do extrato'),
    new File(['<OFX>'], 'extrato.ofx'),
  );
  // The amounts are in elements of their own inside this paragraph, so the sentence is checked
  // through `textContent`, which joins them.
  const balance = await screen.findByText(/^Saldo no banco/);
  expect(balance.textContent?.replaceAll('\u00a0', ' ')).toContain(text);
});
