/*
 * Checks the calculations behind the account screens without drawing anything: routing payment
 * methods, turning form values into requests, and building statements. The routing tests share one
 * set of settings and the ways derived from it, while the form and statement tests share one
 * drawer account. Dates are fixed, so the results don't depend on the day the tests run.
 */
import {
  type AccountMovement,
  defaultPaymentMethods,
  type FinanceAccount,
  formatMoney,
  type PaymentMethod,
  type PaymentMethodType,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { balanceSeries } from './balanceSeries.ts';
import { accountChanges, accountRequest, valuesOf } from './form/accountForm.ts';
import { planRouting, routableMethodsOf, routingHint } from './routing/routing.ts';
import { detailOf } from './statement/MovementRow.tsx';
import { statementDays } from './statement/statementDays.ts';
import { type StatementPeriod, statementRange } from './statement/statementRange.ts';

const today = '2025-03-18';

const [plainMethod] = defaultPaymentMethods;
/**
 * Copies a default method to fill in the fields the tests don't care about. It returns an array to
 * be spread, so a missing default gives no method instead of a type error.
 */
const method = (id: string, type: PaymentMethodType, accountId: string | null): PaymentMethod[] =>
  plainMethod ? [{ ...plainMethod, id, type, label: id, accountId }] : [];
/**
 * The settings below use only asaas online. The other provider still has an account here, which is
 * why it must remain in the list of ways.
 */
const providerAccounts = { mercadopago: 'banco', asaas: null };
const settings: Parameters<typeof routableMethodsOf>[0] = {
  methods: [
    ...method('dinheiro', 'cash', 'gaveta'),
    ...method('pix', 'pix', 'banco'),
    ...method('debito', 'debit_card', null),
    ...method('fiado', 'store_credit', null),
  ],
  online: { pixProvider: 'asaas', cardProvider: null, boletoProvider: null, providerAccounts },
};
const ways = routableMethodsOf(settings, []);
/**
 * The routing as it stands, before the user chooses anything. Each case spreads its own choices
 * over it and so names only what changes.
 */
const asTheyAre = Object.fromEntries(ways.map(({ key, accountId }) => [key, accountId ?? '']));

test('credit is not routed, and a provider that is no longer used can be taken off its account', () => {
  expect(ways.map(({ key }) => key)).toEqual(['dinheiro', 'pix', 'debito', 'mercadopago', 'asaas']);
});

// The key "debito" is already a way from the settings and must not appear twice. Only "vale" is
// new, and it comes after the known ways, so the slice leaves just that one.
test('what a removed method brought in can be given an account as long as it has none', () => {
  const waiting = ['', 'debito', 'vale'].map((key) => ({ key, label: key, amountCents: 100 }));
  const others = routableMethodsOf(settings, waiting).slice(ways.length);
  expect(others).toMatchObject([{ key: 'vale', provider: null, accountId: null }]);
});

// Each entry in a plan holds the complete lists of an account, not the difference. Moving cash to
// the bank therefore names "pix" and the provider again, and accounts without a change are left
// out. The order matters too: the account that loses a way comes before the one that gains it.
test.each([
  { change: 'nothing', choices: {}, plan: [] },
  {
    change: 'cash goes to the bank: the drawer gives it up first',
    choices: { dinheiro: 'banco' },
    plan: [
      { id: 'gaveta', methodIds: [], providers: [] },
      { id: 'banco', methodIds: ['dinheiro', 'pix'], providers: ['mercadopago'] },
    ],
  },
  {
    change: 'a way loses its account: only that one is written',
    choices: { mercadopago: '' },
    plan: [{ id: 'banco', methodIds: ['pix'], providers: [] }],
  },
  {
    change: 'ways without an account get one',
    choices: { debito: 'maquininha', asaas: 'maquininha' },
    plan: [{ id: 'maquininha', methodIds: ['debito'], providers: ['asaas'] }],
  },
])('routing: $change', ({ choices, plan }) => {
  expect(planRouting(ways, { ...asTheyAre, ...choices })).toEqual(plan);
});

test.each([
  ['pix', true, 'Sai de Banco e passa para esta conta'],
  ['pix', false, 'Hoje cai em Banco'],
  ['dinheiro', true, 'Cai nesta conta'],
  ['debito', true, 'Sem conta (não atribuído)'],
  ['mercadopago', true, 'Hoje cai em Banco'],
  ['asaas', false, 'Pix, cartão e boleto pagos no catálogo'],
])('%s in the sheet of the drawer, ticked: %s', (key, isTicked, text) => {
  const way = ways.find((each) => each.key === key);
  // Stops a case with a mistyped key, and narrows the type for the call below.
  if (!way) throw new Error(key);
  const accounts = [
    { id: 'gaveta', name: 'Gaveta' },
    { id: 'banco', name: 'Banco' },
  ];
  // The hint is written from the drawer's side. Pix belongs to the bank, so ticking it announces a
  // move, while leaving it unticked only says where it lands today.
  expect(routingHint(way, isTicked, { id: 'gaveta' }, accounts)).toBe(text);
});

/**
 * Has a negative opening balance and no opening date, so the tests cover the separate sign and the
 * date that the form fills in.
 */
const drawer: FinanceAccount = {
  id: 'gaveta',
  name: 'Gavta',
  type: 'cash',
  typeLabel: 'Dinheiro (caixa)',
  institution: null,
  color: null,
  openingBalanceCents: -350_00,
  openingDate: null,
  isDefault: false,
  isActive: true,
  balanceCents: 12_450_00,
  routedMethods: [],
  routedProviders: [],
  receivesUnmappedCash: true,
};

test('a corrected name leaves the balance alone, and whatever else somebody may have changed', () => {
  const saved = valuesOf(drawer, today);
  // Only the name is sent, with the space at its end removed. Unchanged fields stay out, so a
  // change made elsewhere in the meantime isn't overwritten.
  expect(accountChanges({ ...saved, name: 'Balcão ' }, saved)).toEqual({ name: 'Balcão' });
  // Turning the sign changes the amount from -350_00 to 350_00. The date goes along with it,
  // although the user didn't touch it.
  expect(accountChanges({ ...saved, isDefault: true, isNegative: false }, saved)).toEqual({
    openingBalanceCents: 350_00,
    openingDate: today,
    isDefault: true,
  });
  expect(accountRequest(saved)).toMatchObject({ openingBalanceCents: -350_00 });
  const empty = valuesOf({ ...drawer, openingBalanceCents: 0 }, today);
  // Zero has no sign, so switching it to negative is no change.
  expect(accountChanges({ ...empty, isNegative: true }, empty)).toEqual({});
  // The user has typed the suggested opening balance and date again. Both are sent, although the values are the same.
  expect(accountChanges({ ...empty, isOpeningTyped: true }, empty)).toEqual({
    openingBalanceCents: 0,
    openingDate: today,
  });
});

// Both ends count: 17 February to 18 March is 30 days. The case of 31 March checks that the
// previous month ends on its own last day, here 29 February of a leap year.
test.each<[StatementPeriod, string, string, string]>([
  ['30d', today, '2025-02-17', today],
  ['mes', '2025-03-01', '2025-03-01', '2025-03-01'],
  ['mes-passado', '2024-03-31', '2024-02-01', '2024-02-29'],
  ['90d', today, '2024-12-19', today],
])('the statement of "%s" on %s', (period, day, from, to) => {
  expect(statementRange(period, day)).toEqual({ from, to });
});

test('each day of a statement ends with its balance, and the line has every day', () => {
  const movement = (date: string, amountCents: number): AccountMovement => ({
    date,
    amountCents,
    kind: 'entry',
    description: '',
  });
  // The sums and the closing balance are zero on purpose of the types alone: the expected values
  // follow from the opening balance and the movements.
  const statement = {
    account: drawer,
    from: '2025-03-15',
    to: today,
    openingBalanceCents: 1000,
    inCents: 0,
    outCents: 0,
    closingBalanceCents: 0,
    movements: [
      movement('2025-03-16', 100),
      movement('2025-03-16', -30),
      movement('2025-03-16', 50),
      movement(today, -2000),
    ],
  };
  // Days and the movements within them come out newest first, but balances add up from the oldest:
  // 1000 + 100 - 30 + 50 = 1120, then 1120 - 2000 = -880.
  expect(
    statementDays(statement).map(({ day, balanceCents, movements }) => [
      day,
      balanceCents,
      movements.map(({ amountCents }) => amountCents),
    ]),
  ).toEqual([
    [today, -880, [-2000]],
    ['2025-03-16', 1120, [50, -30, 100]],
  ]);
  // One value for each day from the 15th to the 18th. The 17th has no movement and repeats 1120.
  expect(balanceSeries(statement, today)).toEqual([1000, 1120, 1120, -880]);
  expect(balanceSeries({ ...statement, movements: [] }, today)).toBeNull();

  // Movements before the account's opening date are listed, but the balance of those days is unknown.
  const account = { ...drawer, openingBalanceCents: 500, openingDate: '2025-03-17' };
  // A null opening balance stands for a period that begins before the account's opening date.
  const opened = { ...statement, account, openingBalanceCents: null };
  expect(statementDays(opened).map(({ balanceCents }) => balanceCents)).toEqual([-1500, null]);
  // The series starts with the opening balance of 500, followed by the 17th without movements and
  // the 18th with 500 - 2000 = -1500. The 16th isn't part of the line.
  expect(balanceSeries(opened, today)).toEqual([500, 500, -1500]);
});

// The fee is mentioned only when it isn't zero, and a single sale gets the singular. A sale with a
// count of zero and a negative amount reads as a refund.
test.each<[Partial<AccountMovement>, string]>([
  [{ kind: 'sale', count: 2, feeCents: 150 }, '2 vendas · taxa de R$ 1,50 já descontada'],
  [{ kind: 'sale', count: 1, feeCents: 0 }, '1 venda'],
  [{ kind: 'fiado', count: 3 }, 'Fiado recebido · 3 pagamentos'],
  [{ kind: 'sale', count: 0, amountCents: -100, feeCents: -5 }, 'Estorno'],
  [{ kind: 'entry', amountCents: -1 }, 'Despesa paga'],
])('%o reads "%s"', (movement, text) => {
  const plain = { date: today, kind: 'entry', description: '', amountCents: 1 } as const;
  expect(detailOf({ ...plain, ...movement }, formatMoney)).toBe(text);
});
