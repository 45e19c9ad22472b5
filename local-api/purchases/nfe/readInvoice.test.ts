import { expect, test } from 'vitest';
import { bareInvoiceXml, invoiceXml, testSeller } from '../../testing/invoiceXml.ts';
import { type Invoice, readInvoice } from './readInvoice.ts';

const read = (xml: string): Invoice => readInvoice(new TextEncoder().encode(xml));

function refusalOf(file: string | Uint8Array): string {
  try {
    readInvoice(typeof file === 'string' ? new TextEncoder().encode(file) : file);
  } catch (refusal) {
    return (refusal as Error).message;
  }
  return 'read';
}

const shirt = { name: 'CAMISETA ALGODÃO', total: '100.00' };
const totals = { vProd: '100.00', vNF: '100.00' };
const invoice = invoiceXml({ lines: [shirt], totals });

test('an invoice is read with or without its authorization, in either encoding', () => {
  expect(read(invoice)).toMatchObject({
    key: expect.stringMatching(/^352612.{38}$/),
    number: '1520',
    // The seller's local date. In UTC, it is already the next day.
    issueDate: '2026-12-10',
    seller: { name: testSeller.name, document: testSeller.document, city: 'Brusque' },
    isAuthorized: true,
  });
  const bare = bareInvoiceXml({ lines: [shirt], totals });
  expect(read(bare)).toEqual({ ...read(invoice), isAuthorized: false });

  const latin = invoice.replace('UTF-8', 'ISO-8859-1');
  expect(readInvoice(Buffer.from(latin, 'latin1'))).toEqual(read(invoice));
  const prefixed = invoice.replaceAll(/<(\/?)(?=\w)/g, '<$1n:').replace('xmlns=', 'xmlns:n=');
  expect(read(prefixed)).toEqual(read(invoice));
});

test('texts arrive as they were meant', () => {
  const name = 'MEIA &#195;O &quot;P&quot; <![CDATA[& <CIA>]]>\n  BRANCA';
  expect(read(invoice.replace('CAMISETA ALGODÃO', name)).items[0]?.description).toBe(
    'MEIA ÃO "P" & <CIA> BRANCA',
  );
});

test.each([
  ['34/4 35/8', '34/4 35/8'],
  ['Valor aproximado dos tributos R$ 82,10 (13,68%) Fonte: IBPT 34/4 35/8', '34/4 35/8'],
  ['Trib aprox R$: 12,30', null],
])('of what the supplier adds to a line, "%s", the shop reads %j', (added, note) => {
  const noted = invoice.replace('</prod>', `</prod><infAdProd>${added}</infAdProd>`);
  expect(read(noted).items[0]?.note).toBe(note);
});

test.each([
  { unit: 'UNID.', quantity: '3.0000', sold: [3, 'un'], pieces: null },
  { unit: 'PARES', quantity: '6', sold: [6, 'par'], pieces: null },
  { unit: 'KG', quantity: '1.2345', sold: [1.235, 'kg'], pieces: null },
  { unit: 'M2', quantity: '4', sold: [4, 'm2'], pieces: null },
  { unit: 'CX', quantity: '2', sold: [2, 'cx'], pieces: null },
  { unit: 'CX12', quantity: '2', sold: [2, 'cx'], pieces: [24, 'un'] },
  { unit: 'CX C/6', quantity: '2', sold: [2, 'cx'], pieces: [12, 'un'] },
  { unit: 'CX', quantity: '2', taxed: ['UN', '48'], sold: [2, 'cx'], pieces: [48, 'un'] },
  // 9.6 kg is the weight of the boxes, not a number of pieces.
  { unit: 'CX', quantity: '2', taxed: ['KG', '9.6'], sold: [2, 'cx'], pieces: null },
])('$quantity $unit, taxed as $taxed', ({ unit, quantity, taxed, sold, pieces }) => {
  const [taxedUnit = unit, taxedQuantity = quantity] = taxed ?? [];
  const line = { ...shirt, unit, quantity, taxed: { unit: taxedUnit, quantity: taxedQuantity } };
  const [item] = read(invoiceXml({ lines: [line], totals })).items;
  const shown = (measure = item?.pieces) => measure && [measure.quantity, measure.unit];
  expect([shown(item?.sold), shown()]).toEqual([sold, pieces]);
});

test.each([
  { what: 'all of it', plan: ['60.00', '40.00'], owed: 100_00 },
  {
    what: 'a discounted bill',
    bill: { vDesc: '5.00', vLiq: '95.00' },
    plan: ['95.00'],
    owed: 95_00,
  },
  { what: 'a discounted bill without a day', bill: { vLiq: '95.00' }, plan: [], owed: 95_00 },
  // In the next two cases, the installments don't add up to the total, so the user has to complete them.
  { what: 'less, for no stated reason', plan: ['30.00', '40.00'], owed: 100_00 },
  {
    what: 'what is left after a down payment',
    ...{ bill: { vLiq: '70.00' }, downPayment: '30.00', plan: ['70.00'], owed: 100_00 },
  },
])('installments for $what stay: $plan of $owed', ({ plan, owed, what, ...more }) => {
  const installments = plan.map((amount, at) => [`2027-0${at + 1}-10`, amount] as const);
  const read100 = read(invoiceXml({ lines: [shirt], totals, installments, ...more }));
  expect(read100.totalCents).toBe(owed);
  expect(read100.installments.map(({ amountCents }) => amountCents / 100)).toEqual(
    plan.map(Number),
  );
});

test('an endless unit is cut, because finding the number of pieces in it would take minutes', () => {
  const unit = `CX${'-'.repeat(40_000)}`;
  const [item] = read(invoiceXml({ lines: [{ ...shirt, unit }], totals })).items;
  expect(item?.sold.unitOriginal).toHaveLength(20);
});

const definitions = (inner: string) =>
  invoice.replace('<nfeProc', `<!DOCTYPE nfeProc [${inner}]><nfeProc`);
const event = (type: string) =>
  `<procEventoNFe><evento><infEvento><tpEvento>${type}</tpEvento></infEvento></evento></procEventoNFe>`;

test.each([
  ['nothing', '', 'Envie o XML da nota'],
  ['blanks', ' \n ', 'Envie o XML da nota'],
  ['a file of 2 MB and a byte', 'a'.repeat(2_097_153), 'O XML passa de 2 MB'],
  ['a file of 2 MB', 'a'.repeat(2_097_152), /danificado/],
  ['half a file', invoice.slice(0, 900), /danificado/],
  ['a PDF', '%PDF-1.7 ...', /danificado/],
  ['bytes', new Uint8Array([0, 255, 254, 0, 1]), /danificado/],
  [
    'entities that grow',
    definitions(
      '<!ENTITY a "aaaaaaaaaa"><!ENTITY b "&a;&a;&a;&a;&a;&a;"><!ENTITY c "&b;&b;&b;&b;">',
    ).replace('CAMISETA', '&c;'),
    /danificado/,
  ],
  [
    'a file of the server',
    definitions('<!ENTITY x SYSTEM "file:///etc/passwd">').replace('CAMISETA', '&x;'),
    /danificado/,
  ],
  ['an entity of nobody', invoice.replace('CAMISETA', '&nbsp;'), /danificado/],
  ['100,000 levels', `${'<a>'.repeat(100_000)}${'</a>'.repeat(100_000)}`, /danificado/],
  ['an amount in words', invoice.replace('<vNF>100.00', '<vNF>cem'), /danificado/],
  ['a negative amount', invoice.replace('<vProd>100.00', '<vProd>-100.00'), /danificado/],
  ['more than a purchase takes', invoice.replace('<vNF>1', '<vNF>99999999'), /maiores/],
  ['501 items', invoiceXml({ lines: Array(501).fill(shirt), totals }), /mais de 500 itens/],
  ['a cancellation', event('110111'), /é o cancelamento/],
  ['a correction', event('110110'), /carta de correção/],
  ['a freight document', '<cteProc><CTe/></cteProc>', /CT-e/],
  ['another document', '<html><body/></html>', /não é de uma NF-e/],
  ['a return', invoiceXml({ lines: [shirt], totals, head: { finNFe: '4' } }), /devolução/],
])('%s is refused in plain words', (_name, file, message) => {
  const start = process.cpuUsage();
  expect(refusalOf(file)).toMatch(message);
  expect(process.cpuUsage(start).user).toBeLessThan(2_000_000);
});
