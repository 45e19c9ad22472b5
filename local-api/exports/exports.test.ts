import {
  type AuditEntry,
  type Customer,
  defaultTimeZone,
  type EntryCreateResult,
  type ExportType,
  monthOf,
  monthRange,
  type Order,
  type PagedList,
  type Product,
  type SessionRecord,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { createLink } from '../accounts/links.ts';
import { members } from '../accounts/members.ts';
import { userWithEmail } from '../accounts/users.ts';
import { entries } from '../finance/entries.ts';
import { orders } from '../orders/orders.ts';
import { offline, register, sale, sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { printable } from './printedTable.ts';
import type { Table } from './report.ts';
import { storeNameForFile } from './storeNameForFile.ts';
import { totalsOf } from './totalsOf.ts';
import { bold, regular } from './typefaces.ts';
import { writePdf } from './writePdf.ts';

const shop = testShop();

async function linesOf(call: Device, report: string): Promise<string[]> {
  const { body } = await call<string>(`GET /exports/${report}`);
  return body.split('\r\n');
}

async function allowedFor(call: Device): Promise<string[]> {
  const { types } = (await call<{ types: ExportType[] }>('GET /exports')).body;
  return types.filter(({ allowed }) => allowed).map(({ type }) => type);
}

test('a period holds the sales of its days, by the clock of the store', async () => {
  const owner = await shop.signedIn();
  const { db } = shop.api;
  const [early, late, next, canceled] = orders
    .all(db)
    .filter(({ status }) => status === 'completed');
  const sale = { customerName: 'Íris', sellerName: 'Bia', totalCents: 1_234_56 };
  orders.change(db, early?.id ?? '', { completedAt: '2026-03-31T03:00:00.000Z', ...sale });
  orders.change(db, late?.id ?? '', { completedAt: '2026-04-01T02:30:00.000Z' });
  orders.change(db, next?.id ?? '', { completedAt: '2026-04-01T03:00:00.000Z' });
  const ended = { completedAt: '2026-03-31T15:00:00.000Z', status: 'canceled' } as const;
  orders.change(db, canceled?.id ?? '', ended);

  const period = 'period=custom&from=2026-03-31&to=2026-03-31';
  const lines = await linesOf(owner, `sales?format=csv&${period}`);
  expect(lines.map((line) => line.split(';')[1])).toEqual([
    ...['Data', '31/03/2026 00:00', '31/03/2026 23:30', undefined],
  ]);
  expect(lines[1]).toContain(';Íris;Bia;');
  expect(lines[1]).toContain(';1234,56;');

  const { items } = (await owner<PagedList<AuditEntry>>('GET /audit')).body;
  expect(items[0]).toMatchObject({ action: 'data.exported', summary: 'Vendas, 31/03/2026' });
  for (const wrong of ['from=2026-03-31', 'from=2026-03-31&to=2026-03-30']) {
    expect((await owner(`GET /exports/sales?period=custom&${wrong}`)).status, wrong).toBe(422);
  }
});

test('a sale says how much came in which way, and what is still to come', async () => {
  const owner = await shop.newShop();
  const { id } = (await owner<Product>('POST /products', { name: 'Saia', priceCents: 1_200_00 }))
    .body;
  const items = [{ productId: id, quantity: 1 }];
  const pix = { method: 'pix', amountCents: 500_00 };
  const payments = [pix, { method: 'credit_card', amountCents: 50_00 }, pix];
  const order = (await owner<Order>('POST /orders', { items, payments, complete: false })).body;
  await owner(`POST /orders/${order.id}/status`, { status: 'completed' });
  const [titles = '', sale = ''] = await linesOf(owner, 'sales?format=csv&period=today');
  const cells = sale.split(';');
  const cellOf = (title: string) => cells[titles.split(';').indexOf(title)];
  expect(cellOf('Pagamento')).toBe('Pix 1.000,00, Cartão de crédito 50,00');
  expect(cellOf('Falta pagar')).toBe('150,00');
});

test.each([
  ['=1+1', `"'=1+1"`],
  ['+55 (11) 3', `"'+55 (11) 3"`],
  ['-2+3', `"'-2+3"`],
  ['@SUM(1)', `"'@SUM(1)"`],
  ['"=1+1', `"'""=1+1"`],
  ['Açaí; Cia', '"Açaí; Cia"'],
  ['Zoé = 1', 'Zoé = 1'],
])('a spreadsheet takes the customer %s for a text', async (name, cell) => {
  const owner = await shop.signedIn();
  await owner('POST /customers', { name });
  const lines = await linesOf(owner, 'customers?format=csv');
  expect(lines.filter((line) => line.startsWith(`${cell};`))).toHaveLength(1);
});

test('a month or a year of bills has those that are due until its end', async () => {
  const owner = await shop.signedIn();
  const { to } = monthRange(monthOf(todayInZone(defaultTimeZone)));
  const bill = { type: 'expense', description: 'Última conta', amountCents: 1234, dueDate: to };
  const { body } = await owner<EntryCreateResult>('POST /finance/entries', bill);
  const linesOfBill = async (period = 'this_month') =>
    (await linesOf(owner, `finance-entries?format=csv&period=${period}`)).filter((line) =>
      line.includes('Última conta'),
    );
  expect(await linesOfBill()).toEqual([expect.stringMatching(/;-12,34$/)]);
  expect(await linesOfBill('this_year')).toHaveLength(1);
  // A canceled entry is listed without an amount, so that it doesn't count in the column's total.
  entries.change(shop.api.db, body.entries[0]?.id ?? '', { status: 'canceled' });
  expect(await linesOfBill()).toEqual([expect.stringMatching(/;Cancelado;.*;$/)]);
  const [drawer] = await linesOf(owner, 'cash-sessions?format=csv&period=this_month');
  expect(drawer).toContain('Diferença');
});

test('a bill that was paid later stands where it was due, and says when that was', async () => {
  const owner = await shop.signedIn();
  const bill = { type: 'expense', description: 'Luz de janeiro', amountCents: 80_00 };
  const paid = { dueDate: '2026-01-28', paid: true, paidAt: '2026-02-03' };
  await owner('POST /finance/entries', { ...bill, ...paid });
  const filed = async (from: string, to: string) => {
    const period = `period=custom&from=${from}&to=${to}`;
    const lines = await linesOf(owner, `finance-entries?format=csv&${period}`);
    return lines.filter((line) => line.includes(bill.description));
  };
  expect(await filed('2026-01-01', '2026-01-31')).toEqual([
    expect.stringMatching(/^28\/01\/2026;03\/02\/2026;/),
  ]);
  expect(await filed('2026-02-01', '2026-02-28')).toEqual([]);
});

test('a purchase on credit is named once in its line', async () => {
  const lines = await linesOf(await shop.signedIn(), 'fiado?format=csv&period=90d');
  const named = lines.map((line) => line.split('Compra fiado').length - 1);
  expect(new Set(named)).toEqual(new Set([0, 1]));
});

test('the balances of a customer follow the lines, also after a late offline sale', async () => {
  const call = await shop.signedIn();
  const { id: customerId } = (
    await call<Customer>('POST /customers', { name: 'Íris Prado', allowCredit: true })
  ).body;
  const book = (type: string, more: object) =>
    call(`POST /customers/${customerId}/account`, { type, amountCents: 50_00, ...more });
  await book('adjustment', { direction: 'debit' });
  await book('payment', { paymentMethod: 'cash' });
  const onAccount = [{ method: 'store_credit', methodId: null, amountCents: 200_00 }];
  const cap = await register(call, { priceCents: 200_00 });
  await sync(call, sale(cap, 0, { customerId, payments: onAccount, ...offline }));

  const lines = await linesOf(call, 'fiado?format=csv&period=90d');
  const ofIris = lines.filter((line) => line.includes('Íris Prado'));
  expect(ofIris.map((line) => line.split(';').slice(-2))).toEqual([
    ['-200,00', '-200,00'],
    ['-50,00', '-250,00'],
    ['50,00', '-200,00'],
  ]);
});

test('everyone takes along what they may see, and our support nothing', async () => {
  const { db } = shop.api;
  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('GET /exports')).status).toBe(403);
  expect((await seller('GET /exports/products')).status).toBe(403);

  const { id: userId } = userWithEmail(db, 'vendas@loja.example') ?? {};
  const member = members.first(db, { userId, isActive: true });
  members.change(db, member?.id ?? '', { role: 'custom', permissions: ['data.export'] });
  expect(await allowedFor(seller)).toEqual(['products', 'stock', 'customers']);
  expect((await seller('GET /exports/sales')).status).toBe(403);
  const [titles] = await linesOf(seller, 'products?format=csv');
  expect(titles).toContain(';Preço;');
  expect(titles).not.toContain('Custo');

  const owner = await shop.signedIn();
  await owner('PATCH /company/support-access', { allow: true });
  const { company, user } = (await owner<SessionRecord>('GET /auth/me')).body;
  const purpose = { companyId: company?.id ?? '', userId: user.id, adminName: 'Nina' };
  const support = shop.device();
  await support('POST /auth/impersonate', { token: createLink(db, 'support', purpose) });
  expect(await allowedFor(support)).toEqual([]);
  expect((await support('GET /exports/products')).status).toBe(403);
});

test('a table that would fill hundreds of pages is refused before it is drawn', async () => {
  const columns: Table['columns'] = [{ kind: 'text', title: 'Cliente', width: 20 }];
  const rows = Array.from({ length: 5_001 }, () => ['Íris']);
  const heading = { title: 'Clientes', owner: 'Loja', notes: '' };
  await expect(writePdf({ columns, rows }, heading)).rejects.toThrow('demais para um PDF');
});

test.each([
  {
    rows: [
      [2, 'un', 30, -50],
      [3, 'UN', 40, 20],
    ],
    totals: [5, null, 70, -50],
  },
  {
    rows: [
      [2, 'un', 30, -50],
      [0.5, 'kg', 40, -10],
    ],
    totals: [null, null, 70, -60],
  },
])('pieces add up among their like, and debts without the credit of others: $totals', (table) => {
  const columns: Table['columns'] = [
    { kind: 'quantity', title: 'Quantidade', width: 10, isSummed: true },
    { kind: 'unit', title: 'Unidade', width: 8 },
    { kind: 'money', title: 'Total', width: 12, isSummed: true },
    { kind: 'money', title: 'Saldo', width: 12, isSummed: 'debts' },
  ];
  expect(totalsOf(columns, table.rows)).toEqual(table.totals);
});

test('amounts of as many figures are equally wide in a PDF', () => {
  for (const typeface of [regular, bold]) {
    const widthOf = (amount: string) => typeface.layout(amount).advanceWidth;
    expect(widthOf('1.111,11')).toBe(widthOf('2.480,96'));
  }
});

test.each([
  ['Łucja Şahin', 'Lucja Sahin'],
  ['Đorđe Işık Ağaoğlu', 'Dorde Isik Agaoglu'],
  ['Zoe\u0301 Sørensen Go\u0303es', 'Zoé Sørensen Gões'],
  ['𝓑𝓲𝓪 Nguyễn 🌸 ℹ️', 'Bia Nguyen'],
  ['Иван & José', '& José'],
])('a PDF prints %s as %s', (name, printed) => {
  expect(printable(name)).toBe(printed);
});

test.each([
  ['Bela Modas', 'bela-modas', 'bela-modas'],
  ['Bela Modas', 'bela-modas-2', 'bela-modas-2'],
  ['Łucja: Moda/Praia?', 'ucja-moda-praia', 'lucja-moda-praia_ucja-moda-praia'],
  ['Ateliê Novo', 'nome-antigo', 'atelie-novo_nome-antigo'],
  ['🌸', 'loja-online', 'loja-online'],
])('the files of %s at /%s are named %s', (name, slug, inFileName) => {
  expect(storeNameForFile({ name, catalog: { slug } })).toBe(inFileName);
});
