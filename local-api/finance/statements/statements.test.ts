/*
 * Checks the import of bank statements and the matching of their lines, through calls to the API
 * of a test shop. A typical test records something in the books, uploads a small statement built
 * in memory, looks its line up by description, treats it, and compares entries and balances before
 * and after. The variables for the current store and bank account are shared by the helpers and
 * tests. Tests that don't replace them continue with the data of the earlier ones, so their order
 * matters, as do amounts and descriptions that don't collide.
 */
import type {
  AccountOverview,
  Customer,
  CustomerAccountEntry,
  EntryCreateResult,
  FinanceAccount,
  FinanceEntry,
  Order,
  PagedList,
  Product,
  Purchase,
  StatementImport,
  StatementLine,
  StatementLinePage,
  StatementUploadResult,
} from '@torvi/contracts';
import { addDays, defaultTimeZone, todayInZone } from '@torvi/contracts';
import { beforeAll, expect, test } from 'vitest';
import { type Device, testShop } from '../../testing/testShop.ts';

const shop = testShop();
/**
 * The helpers read this variable at the time of each call, so once it is replaced they all act on
 * the new store.
 */
let call: Device;
/**
 * API path of the bank account under test, to which calls append parts such as /statements or
 * /routing.
 */
let address: string;
const today = todayInZone(defaultTimeZone);
const yesterday = addDays(today, -1);

/** Creates a store with an empty bank account. */
async function begin() {
  // The store has to come first, because openAccount sends its request through the device that is
  // assigned here.
  call = await shop.newShop();
  address = await openAccount('Banco');
}
// Runs once, not before each test. A test that needs a store without earlier bills, sales and
// lines calls begin itself.
beforeAll(begin);

/**
 * Returns the account's path instead of its id, since that is what the later calls are built from.
 */
async function openAccount(name: string) {
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', { name })).body;
  return `/finance/accounts/${id}`;
}

/**
 * The day is written as YYYY-MM-DD, and the amount as decimal text with a point and, for expenses,
 * a minus.
 */
type Line = [day: string, amount: string, text: string];

/**
 * Builds a minimal OFX file. The id of a movement is just its position in the file, so the same
 * movement gets another id when it stands elsewhere in the next file. The tests on duplicates
 * depend on this.
 */
function ofx(...lines: Line[]): string {
  const movements = lines.map(
    ([day, amount, text], index) => `<STMTTRN>
<DTPOSTED>${day.replaceAll('-', '')}120000[-3:BRT]
<TRNAMT>${amount}
<FITID>${index}
<MEMO>${text}
</STMTTRN>`,
  );
  // The OFX tag is what makes readStatement choose the OFX reader. Text without it, such as the
  // tables in later tests, is read as CSV.
  return `OFXHEADER:100\n\n<OFX>\n<BANKTRANLIST>\n${movements.join('\n')}\n</BANKTRANLIST>\n</OFX>`;
}

/**
 * Sends the text as a form upload and returns only the body. The status isn't checked here, so a
 * refused file shows up in the caller's expectations.
 */
async function upload(text: string, invertSigns = false) {
  const form = new FormData();
  form.set('invertSigns', String(invertSigns));
  // The name stays the same even when the text is a CSV table, because the format is found from
  // the content.
  form.set('file', new File([text], 'extrato.ofx'));
  return (await call<StatementUploadResult>(`POST ${address}/statements`, form)).body;
}

const lines = async (query = '') =>
  (await call<StatementLinePage>(`GET ${address}/statement-lines${query}`)).body;
const imports = async () => (await call<StatementImport[]>(`GET ${address}/statements`)).body;

test('only what an earlier file had not brought is new, and equal lines of one file all count', async () => {
  const first: Line = [yesterday, '-12.50', 'Tarifa'];
  expect(await upload(ofx(first, first))).toMatchObject({ imported: 2, duplicates: 0 });
  expect(await upload(ofx(first, first))).toMatchObject({ imported: 0, duplicates: 2 });
  // An array given to toMatchObject must also have the same length, so this proves that the second
  // upload, which brought nothing new, left no import in the list.
  expect(await imports()).toMatchObject([
    { fileName: 'extrato.ofx', linesCount: 2, pendingCount: 2, periodStart: yesterday },
  ]);

  // In the next file, the same lines have other ids.
  const later = ofx([today, '5.00', 'Rendimento'], first, first, first);
  // Two of the three equal lines are covered by the two already stored. The third one and today's
  // income are new, which makes 2 imported and 2 duplicates.
  expect(await upload(later)).toMatchObject({ imported: 2, duplicates: 2 });
  const { items, counts } = await lines();
  // Lines come with the latest day first, and amounts are in cents: -12.50 is stored as -1250.
  expect(items.map(({ postedAt, amountCents }) => [postedAt, amountCents])).toEqual([
    [today, 500],
    ...Array(3).fill([yesterday, -1250]),
  ]);
  expect(counts).toEqual({ pending: 4, matched: 0, created: 0, ignored: 0 });

  // Other programs send the file as Base64 text in JSON.
  const contentBase64 = Buffer.from(later).toString('base64');
  const asText = { fileName: 'extrato.ofx', contentBase64 };
  const again = await call<StatementUploadResult>(`POST ${address}/statements`, asText);
  expect(again.body).toMatchObject({ imported: 0, duplicates: 4 });

  // The bank's CSV file has other descriptions, and one line more.
  const table = [yesterday, yesterday, yesterday, yesterday, today].map(
    (day) => `${day};Pacote mensal;${day === today ? '5,00' : '-12,50'}`,
  );
  // The table has four lines of yesterday and one of today, while three and one are stored. So 4
  // are duplicates and 1 is new, although no description is equal: day and amount decide.
  const asTable = await upload(['Data;Histórico;Valor', ...table].join('\n'));
  expect(asTable).toMatchObject({ imported: 1, duplicates: 4 });

  // After the imports are deleted, their lines can be imported again.
  for (const { id } of await imports()) await call(`DELETE /finance/statements/${id}`);
  expect((await lines()).total).toBe(0);
  // The four lines of this file are all new again, so deleted imports leave nothing behind that
  // would count as a duplicate.
  expect(await upload(later)).toMatchObject({ imported: 4 });
});

/**
 * Finds a line by its exact description, in the list as it is returned without a query. It fetches
 * the list again each time, so the suggestions reflect what was recorded or matched in the
 * meantime.
 */
async function lineOf(text: string): Promise<StatementLine> {
  // If several lines share the description, the first one wins, which is the one with the latest
  // day.
  const line = (await lines()).items.find(({ description }) => description === text);
  if (!line) throw new Error(`No line ${text}`);
  return line;
}

/**
 * Only the id of the line is used, so a copy read before other changes will do. The whole response
 * is returned, because some tests expect a refusal and check its status.
 */
const treat = (line: StatementLine, deed: string, body?: object) =>
  call<StatementLine>(`POST /finance/statement-lines/${line.id}/${deed}`, body);

/**
 * Reduces the accounts to pairs of name and balance, so that two moments can be compared with
 * toEqual.
 */
const balances = async () => {
  const { accounts } = (await call<AccountOverview>('GET /finance/accounts')).body;
  return accounts.map(({ name, balanceCents }) => [name, balanceCents]);
};

/**
 * Sells one unit of a new product, paid in full with a single payment. The method serves as its
 * own id, which is what the routing of an account refers to.
 */
async function sell(amountCents: number, method: string): Promise<Order> {
  const name = 'Boné';
  const product = { name, priceCents: amountCents, costCents: 0 };
  const { id: productId } = (await call<Product>('POST /products', product)).body;
  const prices = { listPriceCents: amountCents, unitPriceCents: amountCents };
  const sale = {
    items: [{ productId, name, quantity: 1, ...prices }],
    payments: [{ method, methodId: method, amountCents }],
  };
  return (await call<Order>('POST /orders', sale)).body;
}

async function enter(entry: object): Promise<FinanceEntry> {
  // The entry is spread last, so a caller can replace the defaults: an expense that was due
  // yesterday.
  const all = { type: 'expense', dueDate: yesterday, ...entry };
  const { body } = await call<EntryCreateResult>('POST /finance/entries', all);
  if (!body.entries[0]) throw new Error('No entry');
  return body.entries[0];
}

const read = async ({ id }: FinanceEntry) =>
  (await call<FinanceEntry>(`GET /finance/entries/${id}`)).body;

// Without paidCents, the bank paid exactly the amount of the bill. The last two cases cost more
// than recorded: 951.50 instead of 903.00, and 483.00 instead of 466.67.
test.each([
  { bill: 'an open one', text: 'Energia', amountCents: 30_100, sent: {} },
  {
    bill: 'one paid from another account',
    text: 'Internet',
    amountCents: 30_200,
    sent: { paid: true, paidAt: today },
  },
  {
    bill: 'one that was foreseen lower',
    text: 'Água',
    amountCents: 90_300,
    paidCents: 95_150,
    sent: {},
  },
  {
    bill: 'one marked as paid without its fine',
    text: 'Tecidos',
    amountCents: 466_67,
    paidCents: 483_00,
    sent: { dueDate: addDays(yesterday, -1), paid: true, paidAt: yesterday },
  },
])(
  'a bill that is matched, $bill, is paid as the bank says, until that is undone',
  async (each) => {
    const { text, amountCents, paidCents = amountCents, sent } = each;
    const bill = await enter({ description: text, amountCents, ...sent });
    const before = await balances();
    // The division drops trailing zeros, so 95150 cents are written as -951.5 and 30100 as -301.
    await upload(ofx([yesterday, `-${paidCents / 100}`, text]));
    const line = await lineOf(text);
    // The length counts here too: the bill has to be the only suggestion, even with the bills of
    // earlier cases in the same store.
    expect(line.suggestions).toMatchObject([{ kind: 'entry', ref: bill.id }]);

    const matched = await treat(line, 'match', { entryId: bill.id });
    expect(matched.body).toMatchObject({ status: 'matched', entry: { id: bill.id } });
    // The match overwrites the amount and the account with those of the bank, even if the bill was
    // already marked as paid from elsewhere.
    expect(await read(bill)).toMatchObject({
      status: 'paid',
      amountCents: paidCents,
      accountName: 'Banco',
      reconciled: true,
    });
    // While the line holds the bill, the bill can't be reopened by itself, matched a second time
    // or lose its statement. Each of these would separate the two records.
    expect((await call(`POST /finance/entries/${bill.id}/unpay`)).status).toBe(422);
    expect((await treat(line, 'match', { entryId: bill.id })).status).toBe(409);
    // This relies on the latest upload being first in the list. An older import without treated
    // lines could be deleted, and the refusal would not be seen.
    const [statement] = await imports();
    expect((await call(`DELETE /finance/statements/${statement?.id}`)).status).toBe(422);

    // Undoing has to restore everything: the line with its suggestions, the bill with its former
    // amount and payment, and the balances.
    expect((await treat(line, 'unmatch')).body).toEqual(line);
    expect(await read(bill)).toEqual(bill);
    expect(await balances()).toEqual(before);
  },
);

// The bill of 110.00 is offered for the line of 120.00 at first. As soon as a line of exactly
// 110.00 arrives, the other line loses the suggestion.
test('a bill is offered for a line of another amount only while no line has its own', async () => {
  const { id } = await enter({ description: 'Gás', amountCents: 110_00 });
  await upload(ofx([yesterday, '-120.00', 'Pagamento']));
  expect((await lineOf('Pagamento')).autoSuggestion?.ref).toBe(id);
  await upload(ofx([yesterday, '-110.00', 'Botijão']));
  expect((await lineOf('Pagamento')).suggestions).toEqual([]);
  const own = await lineOf('Botijão');
  expect(own.autoSuggestion?.ref).toBe(id);
  // The line with the exact amount keeps the bill away from the other one even after it is ignored
  // or entered as something else. Undoing each deed lets the next one start from an untreated
  // line.
  for (const deed of ['ignore', 'create']) {
    await treat(own, deed, {});
    expect((await lineOf('Pagamento')).suggestions).toEqual([]);
    await treat(own, 'unmatch');
  }
});

test('a debt is suggested for a deposit without the fee that names the customer', async () => {
  await begin();
  const debt = { type: 'income', description: 'Venda de março', amountCents: 600_00 };
  const { id } = await enter({ ...debt, counterparty: 'Rosana Souza de Lima' });
  // The debt is 600.00, so 582.00 is 3% less. The first name or the surname Souza is enough, but
  // "de Lima" alone is not. With 375.00 the gap is too large despite the name, and the last
  // deposit names nobody.
  const deposits = [
    { text: 'Pix Rosana', amount: '582.00', isFound: true },
    { text: 'Pix Caio Souza de Lima', amount: '582.00', isFound: true },
    { text: 'Pix Joana de Lima', amount: '582.00', isFound: false },
    { text: 'Pix Rosana Lima', amount: '375.00', isFound: false },
    { text: 'Venda Maquininha', amount: '551.41', isFound: false },
  ];
  await upload(ofx(...deposits.map(({ text, amount }): Line => [yesterday, amount, text])));
  for (const { text, isFound } of deposits) {
    // A missing suggestion is null, which the optional chaining turns into undefined.
    expect((await lineOf(text)).autoSuggestion?.ref, text).toBe(isFound ? id : undefined);
  }
});

test('the next installment is not suggested in place of one that was paid without its fine', async () => {
  await begin();
  const installment = { description: 'Tecidos', amountCents: 466_67 };
  const days = { dueDate: addDays(today, -8), paid: true, paidAt: addDays(today, -4) };
  const paid = await enter({ ...installment, ...days });
  const next = await enter({ ...installment, dueDate: today });
  // The payment is 16.33 above both installments. One is due today, the other was paid four days
  // after its due date, so either could be meant. Both are offered, but neither is chosen.
  await upload(ofx([today, '-483.00', 'Boleto']));
  const { autoSuggestion, suggestions } = await lineOf('Boleto');
  expect(autoSuggestion).toBeNull();
  expect(suggestions.map(({ ref }) => ref)).toEqual([next.id, paid.id]);
});

test('a payment that was recorded weeks after its line is offered, and suggested if the line names the customer', async () => {
  await begin();
  // Pix payments have to be led to this account, or the customer's payments would not be among its
  // movements.
  await call(`PUT ${address}/routing`, { methodIds: ['pix'], providers: [] });
  const { id } = (await call<Customer>('POST /customers', { name: 'Rosana Lima' })).body;
  // The payments are recorded today, so the day of each line is also its distance from the
  // payment. 45 days are still accepted and 46 are not. Ana Lima shares only the surname with the
  // customer, which is enough for an offer but not for an automatic suggestion.
  const deposits = [
    { text: 'Pix Rosana L', day: -45, cents: 80_00, isOffered: true, isSuggested: true },
    { text: 'Pix Ana Lima', day: -20, cents: 81_00, isOffered: true, isSuggested: false },
    { text: 'Pix Rosana em maio', day: -46, cents: 82_00, isOffered: false, isSuggested: false },
    // The payment belongs to yesterday's line.
    { text: 'Pix Rosana', day: -30, cents: 83_00, isOffered: true, isSuggested: false },
    { text: 'Pix Rosana ontem', day: -1, cents: 83_00, isOffered: true, isSuggested: true },
  ];
  // The set removes the repeated 83.00, so that two lines compete for one payment.
  for (const amountCents of new Set(deposits.map(({ cents }) => cents))) {
    const payment = { type: 'payment', amountCents, paymentMethod: 'pix' };
    await call(`POST /customers/${id}/account`, payment);
  }
  const lineFor = ({ text, day, cents }: (typeof deposits)[number]): Line => [
    addDays(today, day),
    `${cents / 100}`,
    text,
  ];
  await upload(ofx(...deposits.map(lineFor)));
  for (const { text, cents, isOffered, isSuggested } of deposits) {
    const { suggestions, autoSuggestion } = await lineOf(text);
    const offered = isOffered ? [{ kind: 'fiado', amountCents: cents }] : [];
    expect(suggestions, text).toMatchObject(offered);
    expect(autoSuggestion, text).toEqual(isSuggested ? suggestions[0] : null);
  }
  const line = await lineOf('Pix Rosana L');
  // A customer's payment is referred to as a movement, while bills and debts are matched by
  // entryId.
  const matched = await treat(line, 'match', { movementRef: line.autoSuggestion?.ref });
  expect(matched.body.status).toBe('matched');
});

test('a payment recorded late is suggested before another debt, unless it was reversed', async () => {
  await begin();
  await call(`PUT ${address}/routing`, { methodIds: ['pix'], providers: [] });
  const { id } = (await call<Customer>('POST /customers', { name: 'Rosana Lima' })).body;
  const day = addDays(today, -10);
  const debt = { type: 'income', description: 'Venda de março', amountCents: 600_00 };
  await enter({ ...debt, counterparty: 'Rosana Lima', dueDate: day });
  await upload(ofx([day, '582.00', 'Pix Rosana Lima']));
  // The payment equals the line to the cent, while the debt of the same customer is 18.00 higher.
  // Being recorded ten days after the line doesn't cost the payment its precedence.
  const payment = { type: 'payment', amountCents: 582_00, paymentMethod: 'pix' };
  await call(`POST /customers/${id}/account`, payment);
  expect((await lineOf('Pix Rosana Lima')).autoSuggestion).toMatchObject({ kind: 'fiado' });

  const [entry] = (await call<PagedList<CustomerAccountEntry>>(`GET /customers/${id}/account`)).body
    .items;
  await call(`POST /customers/${id}/account/${entry?.id}/cancel`, {});
  // After the reversal, the debt doesn't move up to become the automatic choice either.
  expect((await lineOf('Pix Rosana Lima')).autoSuggestion).toBeNull();
});

test('a reversed payment is never suggested automatically for a bank line', async () => {
  await begin();
  await call(`PUT ${address}/routing`, { methodIds: ['pix'], providers: [] });
  const pay = async (name: string) => {
    const { id } = (await call<Customer>('POST /customers', { name })).body;
    const payment = { type: 'payment', amountCents: 177_77, paymentMethod: 'pix' };
    await call(`POST /customers/${id}/account`, payment);
    return `/customers/${id}/account`;
  };
  const account = await pay('Eduardo Reis');
  const [mistake] = (await call<PagedList<CustomerAccountEntry>>(`GET ${account}`)).body.items;
  await call(`POST ${account}/${mistake?.id}/cancel`, {});
  await upload(ofx([today, '177.77', 'Pix recebido Daniela Pires']));
  // The reversed payment stays in the list with its reason, so that a person can still pick it.
  const reversed = {
    description: 'Fiado · Eduardo Reis · Pix',
    reason: 'mesmo dia, estornado depois',
  };
  const deposit = () => lineOf('Pix recebido Daniela Pires');
  expect(await deposit()).toMatchObject({ autoSuggestion: null, suggestions: [reversed] });
  await pay('Daniela Pires');
  const right = { description: 'Fiado · Daniela Pires · Pix' };
  // A valid payment of the same amount goes first and becomes the automatic choice, and the
  // reversed one drops to second place.
  expect(await deposit()).toMatchObject({ autoSuggestion: right, suggestions: [right, reversed] });

  // With one deposit for two sales, it belongs to the one that wasn't canceled, and the payment to something else.
  const { id } = await sell(50_00, 'pix');
  const canceled = await sell(50_00, 'pix');
  await call(`POST /orders/${canceled.id}/cancel`, { refundPayments: true });
  await upload(ofx([today, '50.00', 'Pix 1'], [today, '-50.00', 'Corrida']));
  // The empty object stands for exactly one suggestion, whatever it contains. It isn't automatic,
  // because with a single deposit the outgoing 50.00 may have nothing to do with the canceled
  // sale.
  expect(await lineOf('Corrida')).toMatchObject({ autoSuggestion: null, suggestions: [{}] });
  expect((await lineOf('Pix 1')).autoSuggestion?.ref).toBe(`sale:${id}:0`);
  // The first line is a duplicate, so only the second deposit is new. Now both sales have their
  // income, and the outgoing 50.00 can be taken for the refund.
  await upload(ofx([today, '50.00', 'Pix 1'], [today, '50.00', 'Pix 2']));
  expect((await lineOf('Corrida')).autoSuggestion).toMatchObject({ kind: 'sale' });
});

test('neither a transfer nor a bill paid on time is taken for a bill without its fine', async () => {
  await begin();
  const { accounts } = (await call<AccountOverview>('GET /finance/accounts')).body;
  // A new store has its cash drawer first in the list and the bank account second, so the money
  // leaves the bank.
  const [toAccountId, fromAccountId] = accounts.map(({ id }) => id);
  const transfer = { fromAccountId, toAccountId, amountCents: 500_00, date: yesterday };
  await call('POST /finance/transfers', transfer);
  const onTime = { dueDate: yesterday, paid: true, paidAt: yesterday };
  await enter({ description: 'Telefone', amountCents: 90_00, ...onTime });
  // Both lines are slightly above a recorded amount: 510.00 against the transfer of 500.00, and
  // 98.90 against the bill of 90.00. A fine explains neither, as a transfer has none and the bill
  // was paid on its due date.
  await upload(ofx([yesterday, '-510.00', 'Boleto'], [today, '-98.90', 'Padaria']));
  for (const text of ['Boleto', 'Padaria']) expect((await lineOf(text)).suggestions).toEqual([]);
});

test('a purchase keeps its plan when the bank says that an installment cost more', async () => {
  const installments = [yesterday, addDays(today, 30)].map((dueDate) => ({
    dueDate,
    amountCents: 500_00,
  }));
  // Ten units at 100.00 make 1000.00, the sum of the two installments.
  const items = [{ description: 'Tecido', quantity: 10, unitCostCents: 100_00 }];
  const { id } = (await call<Purchase>('POST /purchases', { items, installments })).body;
  const purchase = (await call<Purchase>(`POST /purchases/${id}/confirm`)).body;
  const owed = (await call<Purchase>(`GET /purchases/${id}`)).body.payables;

  await upload(ofx([today, '-512.30', 'Boleto']));
  // The store may already have a line with this description from yesterday. Today's line comes
  // before it in the list.
  const line = await lineOf('Boleto');
  expect(line.autoSuggestion).toMatchObject({ ref: owed[0]?.id, amountCents: 500_00 });
  await treat(line, 'match', { entryId: owed[0]?.id });

  // The plan is sent back with its original 500.00 and the first installment marked as paid. The
  // payable must keep the 512.30 of the bank, and the plan must not take it over.
  const plan = purchase.installments.map((each, index) => ({ ...each, paid: index === 0 }));
  const change = { notes: 'Seda', installments: plan };
  const changed = await call<Purchase>(`PATCH /purchases/${id}`, change);
  expect(changed.body).toMatchObject({
    installments: plan,
    payables: [
      { amountCents: 512_30, status: 'paid' },
      { amountCents: 500_00, status: 'pending' },
    ],
  });
  await treat(line, 'unmatch');
  expect((await call<Purchase>(`GET /purchases/${id}`)).body.payables).toEqual(owed);
});

test('a sale that the bank confirms counts once, and only one line can stand for it', async () => {
  const pix = { methodIds: ['pix'], providers: [] };
  await call(`PUT ${address}/routing`, pix);
  const order = await sell(4321, 'pix');
  // Taken after the sale, so the amount is already in the balance. The match must not add it a
  // second time.
  const before = await balances();
  await upload(ofx([today, '43.21', 'Pix 1'], [today, '43.21', 'Pix 2']));
  const [first, second] = [await lineOf('Pix 1'), await lineOf('Pix 2')];
  expect(first.autoSuggestion).toMatchObject({ kind: 'sale', paid: true, amountCents: 4321 });

  const sale = { movementRef: first.autoSuggestion?.ref };
  // There is no entry, because the line points to the payment of the sale and not to a bill or
  // debt.
  expect((await treat(first, 'match', sale)).body).toMatchObject({
    status: 'matched',
    entry: null,
  });
  expect((await treat(second, 'match', sale)).status).toBe(409);
  expect((await lineOf('Pix 2')).suggestions).toEqual([]);
  // The matched payment stays in this account, even if another account receives Pix payments now.
  const next = (await call<FinanceAccount>('POST /finance/accounts', { name: 'Banco novo' })).body;
  await call(`PUT /finance/accounts/${next.id}/routing`, pix);
  expect(await balances()).toEqual([...before, ['Banco novo', 0]]);
  // The routing is restored before the match is undone, because from then on it decides again
  // which account holds the payment.
  await call(`PUT ${address}/routing`, pix);
  await treat(first, 'unmatch');
  expect((await lineOf('Pix 1')).suggestions).toHaveLength(1);
  expect((await lineOf('Pix 2')).suggestions).toHaveLength(1);

  // The bank line of the refund is matched with the reversal of the payment.
  const cancel = { reason: 'Desistiu', restock: true, refundPayments: true };
  await call(`POST /orders/${order.id}/cancel`, cancel);
  await upload(ofx([today, '-43.21', 'Pix devolvido']));
  const back = await lineOf('Pix devolvido');
  expect(back.autoSuggestion).toMatchObject({ kind: 'sale', amountCents: 4321 });
  const sameSale = { movementRef: back.autoSuggestion?.ref };
  expect((await treat(back, 'match', sameSale)).body.status).toBe('matched');
  // The refund's line doesn't occupy the payment itself, so the original deposit can still be
  // matched with it.
  expect((await treat(first, 'match', sale)).body.status).toBe('matched');
});

test('cash that went into the drawer is not what the bank received', async () => {
  const { id } = await sell(6543, 'cash');
  await upload(ofx([today, '65.43', 'Pix 3']));
  const line = await lineOf('Pix 3');
  expect(line.suggestions).toEqual([]);
  // The reference is written by hand because no suggestion supplies it. The match is refused on
  // the server too, not just left out of the list.
  expect((await treat(line, 'match', { movementRef: `sale:${id}:0` })).status).toBe(422);
});

test('the side of a transfer is found in its own account only', async () => {
  const { accounts } = (await call<AccountOverview>('GET /finance/accounts')).body;
  const idOf = (name: string) => accounts.find((account) => account.name === name)?.id;
  // The transfer has an outgoing side in the drawer and an incoming side in the bank. Only the
  // second can explain a line of this account, so the withdrawal of the same amount finds nothing.
  await call('POST /finance/transfers', {
    fromAccountId: idOf('Caixa da loja'),
    toAccountId: idOf('Banco'),
    amountCents: 7700,
    date: yesterday,
  });
  await upload(ofx([today, '77.00', 'Depósito'], [today, '-77.00', 'Saque']));
  expect((await lineOf('Depósito')).autoSuggestion).toMatchObject({ kind: 'entry', paid: true });
  expect((await lineOf('Saque')).suggestions).toEqual([]);
});

test('what the books lack is entered from the line, and is gone when that is undone', async () => {
  await upload(ofx([yesterday, '-9.90', 'Cesta de serviços']));
  const before = await balances();
  const line = await lineOf('Cesta de serviços');
  const created = (await treat(line, 'create', {})).body;
  expect(created).toMatchObject({ status: 'created', entry: { description: line.description } });
  // Hides the account path of the same name within this test. It includes the method, so it can be
  // passed to call as it is.
  const address = `GET /finance/entries/${created.entry?.id}`;
  expect((await call<FinanceEntry>(address)).body).toMatchObject({
    type: 'expense',
    amountCents: 990,
    accountName: 'Banco',
    dueDate: yesterday,
    status: 'paid',
    reconciled: true,
  });
  expect((await treat(line, 'unmatch')).body).toEqual(line);
  // Undoing removes the entry that was created from the line, where a matched bill would only be
  // detached.
  expect((await call(address)).status).toBe(404);
  expect(await balances()).toEqual(before);

  expect((await treat(line, 'ignore')).body.status).toBe('ignored');
  expect((await treat(line, 'unmatch')).body).toEqual(line);
});

test('a file that shows no expense at all says so: its bank may write them without a minus', async () => {
  const days = ['01', '02', '03', '04', '05'];
  const table = (sign: string) =>
    `Data;Histórico;Valor\n${days.map((day) => `${day}/03/2020;Luz ${day};${sign}1,00`).join('\n')}`;
  // All five amounts are positive, so the upload works but carries a warning.
  expect((await upload(table(''))).warnings).toEqual([expect.stringContaining('nenhuma saída')]);
  const maybeCards = 'Data;Texto;Tipo;Valor;Status\n06/03/2020;Aluguel;Débito;9,00;Aprovado';
  // The column that says "Débito" doesn't prevent the warning when the amount has no minus.
  expect((await upload(maybeCards)).warnings).toEqual([expect.stringContaining('nenhuma saída')]);
  // These are the same five days and amounts with the opposite sign. They count as new lines, and
  // the warning gives their number so that a mistaken sign is noticed.
  expect((await upload(table('-'))).warnings).toEqual([expect.stringContaining('5 linhas novas')]);
  expect((await upload(table('-'))).warnings).toEqual([]);
});

// In each case the second file has one line with the day and amount of a stored line, but the
// opposite sign. It must be kept, and the warning must mention it.
test.each([
  {
    what: 'income from someone who was paid that day',
    first: '20/11/2020;PIX RITA LIMA;-64,00\n21/11/2020;GAS;-110,00',
    second: '20/11/2020;PIX RITA LIMA;64,00\n22/11/2020;PIX LEO;15,00',
    amounts: [15_00, -110_00, -64_00, 64_00],
  },
  {
    what: 'a purchase as large as an income',
    first: '20/12/2020;PIX MARIA;200,00',
    second: ofx(['2020-12-20', '-200.00', 'COMPRA TECIDOS']),
    amounts: [-200_00, 200_00],
  },
  {
    what: 'an income as large as an expense',
    first: ofx(['2020-10-20', '-200.00', 'TED FORNECEDOR']),
    second: '20/10/2020;PIX RECEBIDO CLIENTE;200,00',
    amounts: [-200_00, 200_00],
  },
])('$what is a line of its own, and is named', async ({ first, second, amounts }) => {
  // Each case gets its own account, so the list at the end holds the lines of its two files only.
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', { name: 'Outro' })).body;
  const send = async (text: string) => {
    const sent = { fileName: 'x', contentBase64: Buffer.from(text).toString('base64') };
    return (await call<StatementUploadResult>(`POST /finance/accounts/${id}/statements`, sent))
      .body;
  };
  await send(first);
  // In the first case the second file brings two new lines, but the warning counts one: 64.00
  // mirrors the stored -64.00, while 15.00 has no counterpart.
  expect((await send(second)).warnings).toEqual([expect.stringContaining('1 linha nova')]);
  expect(await send(second)).toMatchObject({ imported: 0, warnings: [] });
  const page = await call<StatementLinePage>(`GET /finance/accounts/${id}/statement-lines`);
  // Without a comparison function the numbers are sorted as text. That is enough, because both
  // sides are sorted the same way and only the content matters.
  expect(page.body.items.map(({ amountCents }) => amountCents).toSorted()).toEqual(
    amounts.toSorted(),
  );
});

// The three balances are those of the drawer, the first bank account and the new one. The case
// tells whether the new account is closed before the match is undone.
test.each([
  { isClosed: false, held: [0, 50_00, 0] },
  { isClosed: true, held: [0, 0, 50_00] },
])(
  'a sale lies where a statement has it, and afterwards where it would have been (%o)',
  async ({ isClosed, held }) => {
    await begin();
    const next = await openAccount('Banco novo');
    const lead = (to: string) => call(`PUT ${to}/routing`, { methodIds: ['pix'], providers: [] });
    const cents = async () => {
      // Closed accounts are requested too, or the list would have only two balances in the second
      // case.
      const { body } = await call<AccountOverview>('GET /finance/accounts?includeArchived=true');
      return body.accounts.map(({ balanceCents }) => balanceCents);
    };
    await sell(50_00, 'pix');
    await upload(ofx([today, '50.00', 'Pix']));
    const line = await lineOf('Pix');
    // No account receives Pix yet, so the sale is in none of the balances until the line is
    // matched.
    expect(await cents()).toEqual([0, 0, 0]);
    await treat(line, 'match', { movementRef: line.autoSuggestion?.ref });
    expect(await cents()).toEqual([0, 50_00, 0]);

    await lead(next);
    if (isClosed) await call(`PATCH ${next}`, { isActive: false });
    expect(await cents()).toEqual([0, 50_00, 0]);
    await treat(line, 'unmatch');
    // Without the match, the payment follows the routing to the new account, even if that one is
    // closed.
    expect(await cents()).toEqual([0, 0, 50_00]);
    await lead(address);
    // An open account gives the payment back when the routing changes, while a closed one keeps
    // it.
    expect(await cents()).toEqual(held);
  },
);
