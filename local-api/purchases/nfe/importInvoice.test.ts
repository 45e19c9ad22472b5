/*
 * Imports invoices as XML through the local API and checks the draft purchases, suppliers, product
 * links, warnings and possible doubles that come back. The tests build a text with `invoiceXml`,
 * post it with `send`, and often confirm, receive, delete or cancel purchases before the next
 * import, because the outcome depends on what the shop has stored by then. The calls within a test
 * therefore can't be reordered. The tests use one `shop`, with other invoice numbers in each test,
 * so that an invoice isn't taken for one that is already there.
 */
import type {
  Company,
  DuplicateInvoice,
  NfeImportResult,
  PagedList,
  Product,
  ProductListItem,
  Purchase,
  PurchaseSummary,
  Supplier,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { invoiceXml, testSeller } from '../../testing/invoiceXml.ts';
import { type Device, testShop } from '../../testing/testShop.ts';

const shop = testShop();

/**
 * Posts the XML as a multipart upload, with `fields` as further form fields, such as
 * `createSupplier`. It doesn't check the status, so tests of refused imports read `status` and
 * `body.error` from the same result.
 */
function send(call: Device, xml: string, fields: Record<string, string> = {}) {
  const form = new FormData();
  form.set('file', new File([xml], 'nota.xml', { type: 'text/xml' }));
  for (const [name, value] of Object.entries(fields)) form.set(name, value);
  return call<NfeImportResult>('POST /purchases/import-nfe', form);
}

/** 2 boxes of 12 and a scarf, with freight, a discount, IPI and ICMS-ST. */
const invoice = (number: string) =>
  invoiceXml({
    number,
    lines: [
      { name: 'PRESILHA CROMADA', code: 'P9', unit: 'CX12', quantity: '2', total: '200.00' },
      { name: 'ECHARPE XADREZ', code: 'E1', total: '80.00', more: { vDesc: '8.00' } },
    ],
    // 280.00 - 8.00 + 15.00 + 14.00 + 9.37
    totals: {
      vProd: '280.00',
      vDesc: '8.00',
      vFrete: '15.00',
      vIPI: '14.00',
      vST: '9.37',
      vNF: '310.37',
    },
    installments: [
      ['2027-01-10', '155.19'],
      ['2027-02-10', '155.18'],
    ],
  });

// Imports three invoices with the same lines: 501 is linked by hand, 500 comes while 501 is still
// a draft, and 502 comes after 501 was confirmed. Only 502 may profit from the link.
test('an invoice becomes a draft with its total, and once confirmed it teaches the codes', async () => {
  const call = await shop.signedIn();
  const { status, body } = await send(call, invoice('501'));
  expect(status).toBe(200);
  const { purchase, lines, supplier } = body;
  // The other costs are IPI and ICMS-ST together: 14.00 + 9.37 = 23.37. The two installments
  // differ by one cent because 310.37 can't be halved: 155.19 + 155.18.
  expect(purchase).toMatchObject({
    status: 'draft',
    invoiceNumber: '501',
    issueDate: '2026-12-10',
    freightCents: 15_00,
    otherCostsCents: 23_37,
    totalCents: 310_37,
    installments: [{ amountCents: 155_19 }, { amountCents: 155_18 }],
  });
  // `lines` and `purchase.items` have the same order and are tied by id, so `lines[0]` below
  // describes `items[0]`.
  expect(purchase.items.map(({ id }) => id)).toEqual(lines.map(({ itemId }) => itemId));
  // The unit CX12 tells how many pieces are in a box, so 2 boxes become 2 × 12 = 24 pieces. The
  // total of the line stays at 200.00.
  expect(purchase.items[0]).toMatchObject({ quantity: 24, unit: 'un', totalCents: 200_00 });
  expect(lines[0]).toMatchObject({ match: null, barcode: null, supplierCode: 'P9' });
  // Expects a new supplier, so the shop must not know the CNPJ of `testSeller` before this test.
  // Otherwise the supplier would be found by document, as happens with invoice 502 below.
  expect(supplier).toMatchObject({ document: testSeller.document, created: true, matched: false });

  // The app sends only the items. All other fields stay as they are.
  const { body: products } = await call<PagedList<ProductListItem>>('GET /products?q=garrafa');
  const productId = products.items[0]?.id;
  // Links both lines to a product whose name has nothing to do with them. If invoice 502 finds
  // this product, it can only be through the supplier's code.
  const items = purchase.items.map((item) => ({ ...item, productId }));
  const saved = await call<Purchase>(`PATCH /purchases/${purchase.id}`, { items });
  const { invoiceKey, invoiceNumber, installments, supplierId, totalCents } = purchase;
  expect(saved.body).toMatchObject({
    invoiceKey,
    invoiceNumber,
    installments,
    supplierId,
    totalCents,
  });

  // Links in a draft may be guesses, so they are learnt only when the purchase is confirmed.
  expect((await send(call, invoice('500'))).body.lines[0]?.match).toBeNull();
  await call(`POST /purchases/${purchase.id}/confirm`);
  const next = (await send(call, invoice('502'))).body;
  expect(next.supplier).toMatchObject({ created: false, matched: true });
  expect(next.purchase.items[0]?.productId).toBe(productId);
  // Code and text are the same as on invoice 501, so the match has the full confidence of 1, not
  // one computed from similar words.
  expect(next.lines[0]?.match).toEqual({ by: 'supplier_code', confidence: 1 });
});

// With a new wording each time, the link has to come from comparing the text with earlier lines
// that have the code H7. The first invoice has no such lines and stays without a product.
test('a code stays known although the supplier words its line anew on each invoice', async () => {
  const call = await shop.signedIn();
  const { body: jar } = await call<Product>('POST /products', {
    name: 'Pote hermético',
    priceCents: 1,
  });
  const matches = [];
  // The index gives the invoices the numbers 540, 541 and 542.
  for (const [at, name] of ['HERM QUAD', 'HERM QUAD TRAVA', 'HERM QUAD TRAVA NV'].entries()) {
    const lines = [{ name, code: 'H7', total: '10.00' }];
    const xml = invoiceXml({ number: `54${at}`, lines, totals: { vNF: '10.00' } });
    const { purchase, lines: read } = (await send(call, xml)).body;
    matches.push([purchase.items[0]?.productId, read[0]?.match?.by]);
    const items = purchase.items.map((item) => ({ ...item, productId: jar.id }));
    await call(`PATCH /purchases/${purchase.id}`, { items });
    // The next pass depends on this step, because lines of a draft aren't learnt.
    await call(`POST /purchases/${purchase.id}/confirm`);
  }
  const known = [jar.id, 'supplier_code'];
  expect(matches).toEqual([[null, undefined], known, known]);
});

test('the same invoice is taken in once, unless its purchase is gone', async () => {
  const call = await shop.signedIn();
  const { purchase } = (await send(call, invoice('503'))).body;
  const again = await send(call, invoice('503'));
  expect(again.status).toBe(409);
  expect(again.body.error.details).toEqual({
    reason: 'DUPLICATE_INVOICE',
    purchaseId: purchase.id,
    purchaseNumber: purchase.number,
  } satisfies DuplicateInvoice);

  // Once the purchase is deleted, its invoice key no longer blocks the import.
  await call(`DELETE /purchases/${purchase.id}`);
  expect((await send(call, invoice('503'))).status).toBe(200);
});

test('shop and supplier may have a CNPJ with letters, which the key of the invoice has too', async () => {
  const call = await shop.signedIn();
  const { body: store } = await call<Company>('GET /company');
  const send505 = (buyer: string) =>
    send(
      call,
      invoiceXml({
        number: '505',
        seller: { document: 'AB3C4D5E000193', name: 'Malhas Nova Era' },
        buyer,
        lines: [{ name: 'X', total: '1.00' }],
        totals: { vNF: '1.00' },
      }),
    );
  // The document is typed with punctuation and small letters but stored as 14 plain capitals and
  // digits. The invoice below names its buyer in this stored form.
  const changed = await call<Company>('PATCH /company', { document: '12.abc.345/01de-35' });
  expect(changed.body.document).toBe('12ABC34501DE35');
  const { body } = await send505('12ABC34501DE35');
  expect(body.warnings).toEqual([]);
  expect(body.supplier).toMatchObject({ document: 'AB3C4D5E000193', created: true });
  // `isSeller` reads the seller's document from characters 6 to 19 of the key, so the letters have
  // to stay in the key unchanged.
  expect(body.purchase.invoiceKey).toContain('AB3C4D5E000193');
  expect((await send505('12ABC34501DE35')).status).toBe(409);
  // Puts the shop's own document back, because the other tests use the same shop.
  await call('PATCH /company', { document: store.document });
});

test('what is refused leaves nothing behind', async () => {
  const call = await shop.signedIn();
  // Counts suppliers as well as purchases, since an import can register its seller before the
  // purchase is refused.
  const countAll = async () => [
    (await call<PagedList<Supplier>>('GET /suppliers')).body.total,
    (await call<PagedList<PurchaseSummary>>('GET /purchases')).body.total,
  ];
  const before = await countAll();
  const own = { document: '11222333000181', name: 'Compasso' };
  const lines = [{ name: 'X', total: '1.00' }];
  // The refusal depends on the seller having the shop's own CNPJ.
  const issuedHere = invoiceXml({ seller: own, lines, totals: { vNF: '1.00' } });
  expect((await send(call, issuedHere)).body.error.message).toContain('emitida pela sua loja');
  expect((await send(call, '')).body.error.message).toBe('Envie o XML da nota');
  expect(await countAll()).toEqual(before);

  const seller = await shop.signedIn('vendas@loja.example');
  expect((await send(seller, invoice('504'))).status).toBe(403);
});

test('an unknown seller can be left out', async () => {
  const call = await shop.signedIn();
  const stranger = { document: '88776655000105', name: 'Linhas & Cia' };
  const xml = invoiceXml({
    seller: stranger,
    lines: [{ name: 'LINHA', total: '1.00' }],
    totals: { vNF: '1.00' },
  });
  // Without permission to register, `findOrRegisterSupplier` returns neither a supplier nor a
  // similar one. The purchase is still created, and the seller's name is only suggested.
  const { body } = await send(call, xml, { createSupplier: 'false' });
  expect(body.purchase.supplierId).toBeNull();
  expect(body.supplierSuggestion).toEqual({ name: 'Linhas & Cia' });
});

test('a gift leaves nothing to pay, and says so', async () => {
  const call = await shop.signedIn();
  // `more` is spread last, so a test can add installments while the payment stays at 90.
  const gift = (number: string, more: object = {}) =>
    invoiceXml({
      number,
      lines: [{ name: 'SACOLA', quantity: '100', total: '450.00' }],
      totals: { vNF: '450.00' },
      payment: '90',
      ...more,
    });
  const { purchase, warnings } = (await send(call, gift('510'))).body;
  expect(warnings).toEqual([expect.stringContaining('Pela nota, não há nada a pagar')]);
  const { body } = await call<Purchase>(`POST /purchases/${purchase.id}/confirm`);
  // The goods keep their value, and a discount of the same amount takes it away: 450.00 - 450.00 =
  // 0. So confirming creates no payables.
  expect(body).toMatchObject({ totalCents: 0, discountCents: 450_00, payables: [] });

  // The payment is still 90, but an installment shows that money is owed. The invoice then counts
  // in full and gives no warning.
  const billed = await send(call, gift('511', { installments: [['2027-01-10', '450.00']] }));
  expect(billed.body).toMatchObject({ purchase: { totalCents: 450_00 }, warnings: [] });
});

// In the first case, one billed unit stands for 24 / 2 = 12 taxed ones, which suggests boxes. In
// the second it is 8 / 4 = 2, just pairs counted singly.
test.each([
  { line: { unit: 'UN', quantity: '2', taxed: { unit: 'PAR', quantity: '24' } }, warns: true },
  { line: { unit: 'PAR', quantity: '4', taxed: { unit: 'UN', quantity: '8' } }, warns: false },
])('$line is worth a second look: $warns', async ({ line, warns }) => {
  const call = await shop.signedIn();
  // The quantity is part of the invoice number, so the two cases import 532 and 534 and the second
  // isn't refused as a duplicate.
  const xml = invoiceXml({
    number: `53${line.quantity}`,
    lines: [{ name: 'MEIA', total: '240.00', ...line }],
    totals: { vNF: '240.00' },
  });
  const { warnings } = (await send(call, xml)).body;
  expect(warnings).toEqual(warns ? [expect.stringContaining('Item 1: a nota traz caixas')] : []);
});

test('a supplier who was deleted comes back with the next invoice', async () => {
  const call = await shop.signedIn();
  const { supplierId } = (await send(call, invoice('520'))).body.purchase;
  await call(`DELETE /suppliers/${supplierId}`);
  const { purchase, supplier } = (await send(call, invoice('521'))).body;
  // The same id shows that the deleted supplier was restored. The list by document at the end
  // proves that no second one was registered with this CNPJ.
  expect(purchase.supplierId).toBe(supplierId);
  expect(supplier).toMatchObject({ created: false, matched: true });
  const { body } = await call<PagedList<Supplier>>(
    `GET /suppliers?document=${testSeller.document}`,
  );
  expect(body.items.map(({ id }) => id)).toEqual([supplierId]);
});

const plain = (number: string, seller = testSeller) =>
  invoiceXml({
    number,
    seller,
    lines: [{ name: 'MEIA', quantity: '10', total: '100.00' }],
    totals: { vNF: '100.00' },
  });

test('how many are in a box is asked once for each article of a supplier', async () => {
  const call = await shop.signedIn();
  const { body: products } = await call<PagedList<ProductListItem>>('GET /products?q=garrafa');
  const productId = products.items[0]?.id;
  // The code is derived from the name, so the COPO lines in CX and FD differ only in their unit.
  // Every line costs 240.00, so the invoice total is the number of lines times 240.
  const bought = (number: string, lines: [name: string, unit: string, quantity: string][]) => {
    const items = lines.map(([name, unit, quantity]) => ({
      ...{ name, unit, quantity, code: `C-${name}`, total: '240.00' },
    }));
    return send(
      call,
      invoiceXml({ number, lines: items, totals: { vNF: `${lines.length * 240}` } }),
    );
  };
  const { purchase } = (
    await bought('621', [
      ['COPO', 'CX', '2'],
      ['GALAO', 'SC', '50'],
      ['QUEIJO', 'KG', '12.48'],
      ['PARAFUSO', 'KG', '2'],
    ])
  ).body;
  // Each of the two boxes holds 12 pieces. The user splits their line in two, one for each colour.
  const [boxes, sacks, cheese, screws] = purchase.items;
  // Half of the line with 2 boxes for 240.00: 12 pieces for 120.00. `measures` records that these
  // 12 pieces were one box.
  const half = { ...boxes, productId, unit: 'un', quantity: 12, grossCents: 120_00 };
  const measures = [{ quantity: 1, unit: 'cx' }];
  // The second half has no id, so it is saved as a new item beside the first. The other lines
  // teach 50 / 50 = 1 piece a sack, 13 pieces for 12.48 kg of cheese, and 1000 / 2 = 500 screws a
  // kilo.
  const items = [
    { ...half, measures },
    { ...half, measures, id: undefined },
    { ...sacks, productId, unit: 'un' },
    { ...cheese, productId, unit: 'un', quantity: 13 },
    { ...screws, productId, unit: 'un', quantity: 1000 },
  ];
  await call(`PATCH /purchases/${purchase.id}`, { items });
  await call(`POST /purchases/${purchase.id}/confirm`);

  const next = await bought('622', [
    ['COPO', 'CX', '3'],
    ['GALAO', 'SC', '80'],
    ['COPO', 'FD', '3'],
    ['QUEIJO', 'KG', '15'],
    ['PARAFUSO', 'KG', '2.5'],
  ]);
  // Known contents are applied to the new quantities: 3 × 12 = 36 cups, 80 × 1 sacks and 2.5 × 500
  // = 1250 screws. COPO in FD keeps its unit, because only CX was learnt. The cheese stays in
  // kilos, because 13 pieces for 12.48 kg isn't a whole number of pieces a kilo.
  expect(next.body.purchase.items.map(({ quantity, unit }) => [quantity, unit])).toEqual([
    [36, 'un'],
    [80, 'un'],
    [3, 'fd'],
    [15, 'kg'],
    [1250, 'un'],
  ]);
  expect(next.body.warnings).toEqual([expect.stringContaining('Item 1: a nota traz caixas')]);
  // Converting quantities leaves the money alone: 5 lines × 240.00 = 1200.00.
  expect(next.body.purchase.totalCents).toBe(1200_00);
});

test('a supplier typed by hand is known by name, by an invoice with its number, or asked for', async () => {
  const call = await shop.signedIn();
  const named = async (name: string) => (await call<Supplier>('POST /suppliers', { name })).body;
  const sellerOf = (name: string, document: string) => ({ name, document });

  // Recognised by the same name.
  const malhas = await named('Malhas do Vale');
  const byName = (await send(call, plain('601', sellerOf('MALHAS DO VALE LTDA', '11444777000161'))))
    .body;
  // `plainName` drops the legal form, so both names become "malhas do vale". The supplier is then
  // given the seller's CNPJ, and later invoices find it by document.
  expect(byName.supplier).toMatchObject({ matched: true, byName: true, created: false });
  expect(byName.purchase.supplierId).toBe(malhas.id);
  const { body } = await call<Supplier>(`GET /suppliers/${malhas.id}`);
  expect(body.document).toBe('11444777000161');

  // Recognised by this invoice, which was already typed in.
  const { id: supplierId } = await named('Aurora');
  // "Aurora" is similar to this name, because the seller's name has all its words, but it isn't
  // the same name. Similarity alone never links a supplier; it needs a second sign, such as the
  // invoice number.
  const aurora = sellerOf('AURORA TECIDOS SA', '88776655000105');
  const typed = (await call<Purchase>('POST /purchases', { supplierId, invoiceNumber: '0602' }))
    .body;
  const again = await send(call, plain('602', aurora));
  // The typed number 0602 counts as 602, which identifies Aurora as the seller. The import is then
  // refused because the typed purchase already stands for this invoice.
  expect(again.body.error.details).toMatchObject({ purchaseNumber: typed.number });

  // With any other invoice, the user has to choose the supplier once.
  const asked = (await send(call, plain('603', aurora))).body;
  // Aurora is still without a CNPJ here: the refused import of 602 must not leave the one it
  // found, or 603 would be linked by document.
  expect(asked.purchase.supplierId).toBeNull();
  expect(asked.warnings).toEqual([expect.stringContaining('parece ser “Aurora”')]);
  await call(`PATCH /purchases/${asked.purchase.id}`, { supplierId });
  // Confirming matters: `isSeller` accepts an earlier invoice with the seller's CNPJ in its key
  // only if its purchase is no longer a draft.
  await call(`POST /purchases/${asked.purchase.id}/confirm`);
  const next = (await send(call, plain('604', aurora))).body;
  expect(next).toMatchObject({ purchase: { supplierId }, warnings: [] });
});

test('suppliers whose names are single letters are told apart too', async () => {
  const call = await shop.signedIn();
  const register = async (name: string) => (await call<Supplier>('POST /suppliers', { name })).body;
  const sellerOf = async (number: string, name: string, document: string) =>
    (await send(call, plain(number, { name, document }))).body.purchase.supplierId;
  // `wordsOf` finds no words in "E" or in "A & B LTDA". `plainName` then falls back to the whole
  // names; if both became empty texts, they would count as equal.
  const other = await register('E');
  expect(await sellerOf('605', 'A & B LTDA', '40506070000130')).not.toBe(other.id);
  const same = await register('J & M');
  expect(await sellerOf('606', 'J & M', '50607080000116')).toBe(same.id);
});

test('an invoice names the purchases without one that may be the same', async () => {
  const call = await shop.signedIn();
  const { supplierId } = (await send(call, plain('611'))).body.purchase;
  const items = [{ description: 'Meia', quantity: 10, unitCostCents: 10_00 }];
  // Confirms each purchase, because drafts aren't searched for similar orders. `more` can replace
  // the usual items, 10 × 10.00 = 100.00, which have the same total as the invoice from `plain`.
  const order = async (more: object) => {
    const { body } = await call<Purchase>('POST /purchases', { items, ...more });
    return (await call<Purchase>(`POST /purchases/${body.id}/confirm`)).body;
  };
  const open = await order({ supplierId, invoiceNumber: 'PED-9' });
  // Fits twice, by its number and by its total of 100.00. `doublesOf` lists it only once, among
  // those with the same number, which come last.
  const nameless = await order({ invoiceNumber: '612' });
  const sameTotal = await order({ items: [{ ...items[0], description: 'Pacote' }] });
  // The total differs, 7 × 10.00 = 70.00, but the only article is the same: 1 shared is more than
  // half of 1.
  const sameGoods = await order({ items: [{ ...items[0], quantity: 7 }] });
  const downPayment = { dueDate: '2027-01-10', amountCents: 40_00, paid: true };
  const rest = { dueDate: '2027-02-10', amountCents: 60_00 };
  const partlyPaid = await order({ supplierId, installments: [downPayment, rest] });
  // Must not be reported: it has no supplier, another total (70.00) and other goods. The order
  // from another supplier below is left out although its goods and total fit.
  await order({ items: [{ ...items[0], description: 'Gorro', quantity: 7 }] });
  const { body: stranger } = await call<Supplier>('POST /suppliers', { name: 'Lãs do Sul' });
  await order({ supplierId: stranger.id });
  const { doubles } = (await send(call, plain('612'))).body;
  expect(doubles.map(({ text }) => text)).toEqual([
    expect.stringContaining(`#${open.number} (nº PED-9) deste fornecedor está em aberto`),
    expect.stringContaining(`#${sameTotal.number} sem fornecedor está em aberto`),
    expect.stringContaining(`#${sameGoods.number} sem fornecedor está em aberto`),
    // If this order were canceled, its paid part would be owed again with the invoice.
    `A compra #${partlyPaid.number} deste fornecedor já tem pagamento. Se for a mesma compra, descarte esta importação, ou ela contará em dobro.`,
    expect.stringContaining(`#${nameless.number} (sem fornecedor) tem o mesmo número`),
  ]);
  const purchaseIds = [open, sameTotal, sameGoods, partlyPaid, nameless].map(({ id }) => id);
  expect(doubles.map(({ purchaseId }) => purchaseId)).toEqual(purchaseIds);
  for (const id of purchaseIds) await call(`POST /purchases/${id}/cancel`, {});
  // Canceled purchases no longer count, and the imports 611 and 612 have an invoice key, so
  // nothing is left to report.
  expect((await send(call, plain('613'))).body.doubles).toEqual([]);
});

test('of goods sold for later delivery, one of the two invoices is enough', async () => {
  const call = await shop.signedIn();
  // The CFOP of the line makes an invoice the bill (6922, 5922) or the one that comes with the
  // goods (6117).
  const chairs = (number: string, CFOP: string, more: object = {}) =>
    invoiceXml({
      number,
      lines: [{ name: 'CADEIRA', quantity: '10', total: '1500.00', more: { CFOP } }],
      totals: { vNF: '1500.00' },
      ...more,
    });
  const bill = (await send(call, chairs('701', '6922'))).body;
  expect(bill.warnings).toEqual([expect.stringContaining('receba por esta compra')]);
  expect(bill.doubles).toEqual([]);

  // The invoice that comes with the goods has no payment, but isn't a gift.
  const goods = (await send(call, chairs('702', '6117', { payment: '90' }))).body;
  expect(goods).toMatchObject({ purchase: { totalCents: 1500_00 }, warnings: [] });
  // Invoice 702 names no key, so the bill is found by supplier, date, value and goods. Both
  // invoices may have the same date.
  expect(goods.doubles).toMatchObject([
    {
      purchaseId: bill.purchase.id,
      text: expect.stringContaining(`receba a mercadoria pela #${bill.purchase.number}`),
    },
  ]);
  // An invoice for a part of the goods, which names the key of its bill.
  const part = invoiceXml({
    number: '703',
    lines: [{ name: 'MESA', total: '90.00', more: { CFOP: '5116' } }],
    totals: { vNF: '90.00' },
    head: { NFref: `<refNFe>${bill.purchase.invoiceKey}</refNFe>` },
  });
  // Neither the value of 90.00 nor the goods fit the bill, so only the key can lead to it.
  expect((await send(call, part)).body.doubles).toMatchObject([{ purchaseId: bill.purchase.id }]);

  // Frees invoice 702 for another bill. While its first bill exists, 702 counts as claimed, and
  // the bill 704 would find no counterpart.
  await call(`DELETE /purchases/${bill.purchase.id}`);
  const late = (await send(call, chairs('704', '5922'))).body;
  expect(late.doubles).toMatchObject([{ purchaseId: goods.purchase.id }]);
});

test('an order of the same goods as before is no other part of that one', async () => {
  const call = await shop.signedIn();
  // `day` sets the issue date, because a bill fits only goods of the same or a later day.
  const sofas = async (number: string, CFOP: string, day = '10') => {
    const text = invoiceXml({
      number,
      lines: [{ name: 'SOFÁ', quantity: '3', total: '2700.00', more: { CFOP } }],
      totals: { vNF: '2700.00' },
      head: { dhEmi: `2026-12-${day}T10:00:00-03:00` },
    });
    return (await send(call, text)).body;
  };
  // Receives the full quantity of each item, so that `hasAllArrived` holds for the purchase.
  const receive = async ({ purchase: { id, items } }: NfeImportResult) => {
    const arrived = items.map(({ id: itemId, quantity }) => ({ itemId, receivedQty: quantity }));
    await call(`POST /purchases/${id}/confirm`);
    const { status } = await call(`POST /purchases/${id}/receive`, { items: arrived });
    expect(status).toBe(200);
  };
  await call('POST /products', { name: 'Sofá', priceCents: 1500_00 });
  // An ordinary purchase, and a bill whose goods have been received.
  await receive(await sofas('801', '5102'));
  const received = await sofas('802', '6922');
  await receive(received);
  const { doubles } = await sofas('803', '6117', '11');
  // Invoice 801 isn't a bill, so only 802 fits. Its goods have all arrived, so the text doesn't
  // claim that 803 is the same delivery but leaves this to the user.
  expect(doubles.map(({ text }) => text)).toEqual([
    expect.stringMatching(`^Se a mercadoria já foi recebida pela #${received.purchase.number}, `),
  ]);
  // This bill is later than the goods, so it belongs to another delivery.
  const bill = await sofas('804', '5922', '12');
  expect(bill.doubles).toEqual([]);
  const goods = await sofas('805', '5117', '13');
  // Both bills fit 805, but 804 comes first because its goods haven't arrived. For 806 the count
  // decides: 804 is claimed by 805, and with 802 included, two bills face two claimants, 803 and
  // 805. No bill is left over.
  expect(goods.doubles).toMatchObject([{ purchaseId: bill.purchase.id }]);
  // The store has kept invoice 805, so the bill already has its goods.
  expect((await sofas('806', '5117', '14')).doubles).toEqual([]);
});
