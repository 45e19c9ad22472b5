/*
 * Runs `readStatement` on small OFX and CSV texts and compares the movements, balance and number
 * of unread lines, or the message of the refusal. `read` encodes a text as an upload, while
 * `movementsOf` and `amountsOf` reduce the result to the fields that a test is about. Amounts are
 * in cents, and negative ones are expenses. The clock stands still, because planned movements are
 * recognized by comparing their day with today.
 */
import { maxUploadBytes } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { readStatement } from './readStatement.ts';

// Only `Date` is replaced, so timers keep running. It is 15 December in Noronha too, which makes
// 15/12/2026 the last day that counts as past and 16/12/2026 the first one to come.
vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-15T12:00:00-03:00') });

const read = (text: string, invertSigns = false) =>
  readStatement(new TextEncoder().encode(text), invertSigns);
const movementsOf = ({ lines }: ReturnType<typeof read>) =>
  lines.map(({ day, amountCents, description }) => [day, amountCents, description]);

/**
 * Holds several traps: a comma and a point as decimal separators, an empty `NAME`, the same text
 * in `NAME` and `MEMO`, a balance disguised as a movement, and an `AVAILBAL` that must not replace
 * the `LEDGERBAL`.
 */
const oldOfx = `OFXHEADER:100
DATA:OFXSGML
ENCODING:USASCII
CHARSET:1252

<OFX>
<BANKMSGSRSV1><STMTTRNRS><STMTRS>
<CURDEF>BRL
<BANKACCTFROM><BANKID>999<ACCTID>12345-6</BANKACCTFROM>
<BANKTRANLIST>
<DTSTART>20260301
<DTEND>20260331
<STMTTRN>
<TRNTYPE>DEBIT
<DTPOSTED>20260302100000[-3:BRT]
<TRNAMT>-1250,90
<FITID>A1
<NAME>
<MEMO>Tarifa de manutenção
</STMTTRN>
<STMTTRN>
<DTPOSTED>20260331235959[-3:BRT]
<TRNAMT>80.5
<FITID>A2
<NAME>Pix de Joana &amp; Cia
<MEMO>Pix de Joana &amp; Cia
</STMTTRN>
<STMTTRN>
<DTPOSTED>20260331
<TRNAMT>3210.00
<MEMO>SALDO TOTAL DISPONÍVEL DIA
</STMTTRN>
</BANKTRANLIST>
<LEDGERBAL><BALAMT>3210.00<DTASOF>20260331</LEDGERBAL>
<AVAILBAL><BALAMT>9999.00<DTASOF>20260401</AVAILBAL>
</STMTRS></STMTTRNRS></BANKMSGSRSV1>
</OFX>
`;
/**
 * Derived from the old file, so both forms must give the same result. The pattern closes tags that
 * have a text: `<BANKID>999<ACCTID>` becomes `<BANKID>999</BANKID><ACCTID>`. Tags without a text
 * stay as they are.
 */
const newOfx = `<?xml version="1.0" encoding="UTF-8"?>
<?OFX OFXHEADER="200" VERSION="211"?>
${oldOfx.slice(oldOfx.indexOf('<OFX>')).replace(/<(\w+)>([^<\n]+)(?=[<\n])/g, '<$1>$2</$1>')}`.replace(
  'Tarifa de manutenção',
  '<![CDATA[Tarifa de manutenção]]>',
);

// The first two files have the same header, which names charset 1252, but the second is UTF-8. The
// header alone therefore can't decide how the accents are decoded.
test.each([
  { form: 'tags that are never closed, in letters of old', file: Buffer.from(oldOfx, 'latin1') },
  { form: 'tags that are never closed', file: Buffer.from(oldOfx) },
  { form: 'XML', file: Buffer.from(newOfx) },
])('an OFX file is read: $form', ({ file }) => {
  const statement = readStatement(file);
  expect(movementsOf(statement)).toEqual([
    ['2026-03-02', -125_090, 'Tarifa de manutenção'],
    ['2026-03-31', 8050, 'Pix de Joana & Cia'],
  ]);
  // The line "SALDO TOTAL" is dropped without being counted: all three movements have a day and an
  // amount, so `unread` is 3 - 3 = 0.
  expect(statement).toMatchObject({
    periodStart: '2026-03-01',
    periodEnd: '2026-03-31',
    balanceCents: 321_000,
    balanceDate: '2026-03-31',
    unread: 0,
  });
});

// The first table has a separator and doubled quotes inside a quoted cell. In the second, 12,90 in
// the debit column gives 0 - 1290 = -1290, and the last row isn't unread, because "Total" in place
// of a date has no digit.
test.each([
  {
    table: 'one signed column below a title, the newest first',
    text: `Extrato Conta Corrente
Período ;01/03/2026 a 31/03/2026
Saldo ;1.021,60

Data Lançamento;Histórico;Descrição;Valor;Saldo
31/03/2026;Pix recebido;"Joana ""Jô"" Matos; ME";1.034,50;1.021,60
02/03/2026;Tarifa;Pacote;-12,90;-12,90
`,
    lines: [
      ['2026-03-31', 103_450, 'Pix recebido · Joana "Jô" Matos; ME'],
      ['2026-03-02', -1290, 'Tarifa · Pacote'],
    ],
    balance: [102_160, '2026-03-31'],
  },
  {
    table: 'credit and debit columns, with balances and totals between',
    text: `Data;Histórico;Docto.;Crédito (R$);Débito (R$);Saldo (R$);
01/03/26;SALDO ANTERIOR;;;;100,00;
02/03/26;TARIFA;123;;12,90;87,10;
02/03/26;RESGATE;124;1.000;;1.087,10;
Total;;;1.000,00;12,90;1.087,10;
`,
    lines: [
      ['2026-03-02', -1290, 'TARIFA'],
      ['2026-03-02', 100_000, 'RESGATE'],
    ],
    balance: [108_710, '2026-03-02'],
  },
  {
    table: 'a mark beside the amount',
    text: `"Conta";"Data_Mov";"Nr_Doc";"Historico";"Valor";"Deb_Cred"
"0001";"20260302";"000001";"DEB TARIFA";"12.90";"D"
"0001";"20260303";"000002";"CRED PIX";"1034.50";"C"
`,
    lines: [
      ['2026-03-02', -1290, 'DEB TARIFA'],
      ['2026-03-03', 103_450, 'CRED PIX'],
    ],
    balance: [null, null],
  },
  {
    table: 'commas, and points for cents',
    text: 'Data,Valor,Identificador,Descrição\r\n2026-03-02,-12.90,6a1f,Tarifa\r\n',
    lines: [['2026-03-02', -1290, 'Tarifa']],
    balance: [null, null],
  },
  {
    table: 'no heading',
    text: '02/03/2026;TARIFA PACOTE;-12,90\n03/03/2026;PIX JOANA;1.034,50\n',
    lines: [
      ['2026-03-02', -1290, 'TARIFA PACOTE'],
      ['2026-03-03', 103_450, 'PIX JOANA'],
    ],
    balance: [null, null],
  },
])('a CSV file is read: $table', ({ text, lines, balance }) => {
  const statement = read(text);
  expect(movementsOf(statement)).toEqual(lines);
  expect([statement.balanceCents, statement.balanceDate]).toEqual(balance);
  expect(statement.unread).toBe(0);
});

// Two rows state a usable balance: 1000 cents on 31 March and 1500 on 30 March. The newer one is
// taken. "Saldo Bloqueado" isn't money in the account, and the balance without a valid day is
// skipped without counting as unread.
test('balances and lines without money are no movements, whatever they are called', () => {
  const statement = read(`Data;Histórico;Valor
31/03/2026;Saldo final do período;10,00
31/03/2026;S Domingos Mercado;-5,00
31/03/2026;Aviso de reajuste;0,00
31/03/2026;Saldo Bloqueado;7,00
30/03/2026;SDO CTA/APL AUTOMATICA;15,00
00/00/0000;SALDO EM CONTA CORRENTE;15,00
`);
  expect(movementsOf(statement)).toEqual([['2026-03-31', -500, 'S Domingos Mercado']]);
  expect([statement.balanceCents, statement.unread]).toEqual([1000, 0]);
});

// The order of day and month is decided for the whole table. 03/31 can only have the month first,
// so 03/02 beside it is 2 March. Beside 31/02 it is 3 February, and 31/02 itself is counted as
// unread. If both orders occur, the day comes first.
test.each([
  ['the month first', ['03/02/2026', '03/31/2026'], ['2026-03-02', '2026-03-31'], 0],
  ['a day that there is not', ['03/02/2026', '31/02/2026'], ['2026-02-03'], 1],
  ['both orders', ['31/03/2026', '03/31/2026'], ['2026-03-31'], 1],
])('a table with %s is read as it is meant', (_, dates, days, unread) => {
  const statement = read(`Data;Texto;Valor\n${dates.map((day) => `${day};Pix;1,00`).join('\n')}`);
  expect(statement.lines.map(({ day }) => day)).toEqual(days);
  expect(statement.unread).toBe(unread);
});

const inAndOut = [
  ['2026-11-03', 150_000],
  ['2026-11-04', -12_990],
];
const amountsOf = ({ lines }: ReturnType<typeof read>) =>
  lines.map(({ day, amountCents }) => [day, amountCents]);

// In the last table, `inferDirections` compares each balance with the one below: 138010 - 151000 =
// -12990, so LUZ goes out, and 151000 - 1000 = 150000, so PIX comes in. In the table with kinds of
// cards, the first line has no balance before it and would be left out that way, so the words have
// to tell the direction there.
test.each([
  {
    told: 'words under any title',
    table: `Movimentação;Data;Valor
Saldo anterior;01/11/2026;10,00
Crédito;03/11/2026;1.500,00
Débito;04/11/2026;129,90`,
  },
  {
    told: 'letters under no title, beside those of the balance',
    table: `Data;Histórico;Valor;;Saldo;
03/11/2026;D. MARIA;1.500,00;C;1.400,00;C
04/11/2026;C&A;129,90;D;1.270,10;C`,
  },
  {
    told: 'words, beside what was approved',
    table: `Data;Descrição;Tipo;Valor;Status
03/11/2026;Cliente Rui;Entrada;1.500,00;Aprovado
04/11/2026;Aluguel;Saída;129,90;Aprovado`,
  },
  {
    told: 'letters, beside the number of a sale',
    table: `Data;Descrição;ID da venda;Valor;D/C
03/11/2026;Cliente Rui;77;1.500,00;C
04/11/2026;Aluguel;;129,90;D`,
  },
  {
    told: 'kinds of cards, but with balances',
    table: `Data;Descrição;ID da venda;Valor;Tipo;Saldo;Status
03/11/2026;Cliente Rui;77;1.500,00;Crédito;1.600,00;Aprovado
04/11/2026;Aluguel;;129,90;Débito;1.470,10;Aprovado`,
  },
  { told: 'letters, and no titles at all', table: `03/11/2026;C;1500,00\n04/11/2026;D;129,90` },
  {
    told: 'what happened',
    table: `Data|Tipo|Valor\n03/11/2026|Pix recebido|1500,00\n04/11/2026|Pix enviado|129,90`,
  },
  {
    told: 'nothing but the balances',
    table: `Data;Histórico;Valor;Saldo
04/11/2026;LUZ;129,90;1.380,10
03/11/2026;PIX;1.500,00;1.510,00
01/11/2026;SALDO ANTERIOR;;10,00`,
  },
])('amounts without a minus go out where the table tells it: $told', ({ table }) => {
  const lines = amountsOf(read(table));
  // Sorted, because the last table has the newest line first. The default order compares the rows
  // as text, which begins with the day.
  expect(lines.toSorted()).toEqual(inAndOut);
});

// "Pix enviado" would mean an expense, but the file has a negative amount, so the positive sign of
// the returned payment stands.
test('a payment that came back is no expense, where amounts have their minus', () => {
  const statement = read(`Data;Tipo;Valor
03/11/2026;Pix recebido;1,00
04/11/2026;Pix enviado;-2,00
05/11/2026;Pix enviado devolvido;2,00`);
  expect(amountsOf(statement).map(([, cents]) => cents)).toEqual([100, -200, 200]);
});

// "Débito" and "Crédito" name the kind of card here, so both sales are income. The same words mean
// directions in the tables above that have balances. Each title row fills the four columns after
// the date.
test.each([
  'Bandeira;Tipo;Valor;',
  'Hora;Tipo;Valor;Situação',
  'Hora;Modalidade;Valor;Descrição',
  'Hora;Operação;Valor;',
  'Hora;Tipo de venda;Valor;Descrição',
])('money comes from debit cards in a list of sales with %s', (titles) => {
  const sales = `Data;${titles}
03/11/2026;10:02;Débito;15,00;Aprovada
04/11/2026;11:40;Crédito;25,00;Aprovada`;
  expect(amountsOf(read(sales)).map(([, cents]) => cents)).toEqual([1500, 2500]);
});

// One description that can't be placed for certain keeps all amounts positive, even that of a
// clear "Pix enviado" beside it. Otherwise a file would be turned into expenses only in part.
test.each([
  ['Recebimento Pix', 'Pagamento de cliente Ana'],
  ['Pix enviado', 'Pix recebido', 'Uber'],
  ['Pix recebido', 'Pix enviado devolvido'],
  ['Crédito à vista', 'Débito Visa'],
])('what happened tells no direction unless it is certain for all: %s, %s', (...texts) => {
  const statement = read(
    `Data;Descrição;Valor\n${texts.map((text) => `03/11/2026;${text};1,00`).join('\n')}`,
  );
  expect(statement.lines.every(({ amountCents }) => amountCents === 100)).toBe(true);
});

// A title needs a row with a single text, so "Lançamentos futuros;Não" begins no section, but
// "Lançamentos Futuros;;" does. "Últimos lançamentos" and "Extrato" end one. "Débitos programados"
// isn't a known title, so the days decide below it: 15 December stays and 16 December is dropped.
test('what is still to come stays out, above the movements and below them', () => {
  const statement = read(`Período;03/11/2026 a 15/12/2026
Lançamentos futuros;Não
Lançamentos futuros
Data;Histórico;Valor
10/12/2026;PARCELA;-50,00
Últimos lançamentos
Data;Histórico;Valor
03/11/2026;PIX;1.500,00
;FUTURA TECIDOS LTDA;
04/11/2026;LUZ;-129,90

Lançamentos Futuros;;
Data;Histórico;Valor
10/12/2026;TARIFA;-49,90

Extrato
Débitos programados
15/12/2026;PIX;20,00
16/12/2026;SEGURO;-80,00`);
  expect(amountsOf(statement)).toEqual([...inAndOut, ['2026-12-15', 2000]]);
  expect(statement.unread).toBe(0);
});

// The second day is the 20th, which can't be a month, so it settles the order of day and month
// where the first date is ambiguous.
test.each([
  ['3/11/2026', '20/11/2026'],
  ['11/3/26', '11/20/26'],
  ['03/nov/2026', '20/nov/2026'],
  ['terça-feira, 3 de novembro de 2026', '20 de novembro de 2026'],
  ['03112026', '20112026'],
  ['2026-11-03T10:00:00', '2026-11-20T10:00:00'],
])('days may be written like %s', (...days) => {
  const statement = read(`Data;Valor\n${days.map((day) => `${day};1,00`).join('\n')}`);
  expect(statement.lines.map(({ day }) => day)).toEqual(['2026-11-03', '2026-11-20']);
});

// The two unread rows are the day without a year and the fee without a day. Of the totals, one has
// a word without digits as its day, and the other has no day but says "Total" in its text.
test('an amount whose day is missing or makes no sense is counted, but no total', () => {
  const statement = read(`Data;Texto;Valor
3/11/2026;Pix;1,00
4/11;Luz;-2,00
;Tarifa;-3,00
Total;;-4,00
;Total de 11/2026;-4,00`);
  expect(amountsOf(statement)).toEqual([['2026-11-03', 100]]);
  expect(statement.unread).toBe(2);
});

/**
 * Builds a file from texts such as "ATM:9.00:Depósito", which hold type, amount and memo. The memo
 * can't contain a colon, and all movements are of one day.
 */
const ofxOf = (...movements: string[]) =>
  `<OFX>${movements
    .map((movement) => {
      const [type, amount, memo = 'x'] = movement.split(':');
      return `<STMTTRN><TRNTYPE>${type}<DTPOSTED>20261103<TRNAMT>${amount}<MEMO>${memo}</STMTTRN>`;
    })
    .join('')}</OFX>`;

// A single negative amount changes how types are read: FEE is -100 in a file without a minus, but
// stays 100 beside -6.00. DEBIT counts in both. CREDIT doesn't turn a negative amount into income.
// In the last bill the types already tell the direction, so inverting must not turn the purchase
// into income.
test.each([
  {
    file: 'without a minus',
    types: ['CREDIT:9.00', 'DEBIT:5.00', 'FEE:1.00'],
    is: [900, -500, -100],
  },
  {
    file: 'without a minus, at machines',
    types: ['FEE:1.00', 'ATM:9.00:Depósito', 'ATM:5.00:Saque 24h', 'POS:7.00:Vendas'],
    is: [-100, 900, -500, 700],
  },
  {
    file: 'without a minus, by card',
    types: ['POS:30:PADARIA SOL', 'POS:5:ESTORNO PADARIA SOL', 'POS:7:REDE VENDAS', 'ATM:9:24H'],
    is: [-3000, 500, 700, -900],
  },
  {
    file: 'without a minus, but with words that know better',
    types: ['PAYMENT:9:Pix recebido', 'FEE:1:Tarifa de Pix recebido'],
    is: [900, -100],
  },
  { file: 'with some', types: ['DEBIT:5.00', 'DEBIT:-6.00', 'FEE:1.00'], is: [-500, -600, 100] },
  {
    file: 'with odd ones',
    types: ['CREDIT:- 5.00', 'OTHER:6.00-', 'CREDIT:9'],
    is: [-500, -600, 900],
  },
  // In a card bill, purchases are positive, so the user has chosen to invert the signs.
  { file: 'of a bill', types: ['DEBIT:5.00', 'CREDIT:-9.00'], invert: true, is: [-500, 900] },
  {
    file: 'of a bill without a minus',
    types: ['DEBIT:5', 'CREDIT:9'],
    invert: true,
    is: [-500, 900],
  },
])('the types of an OFX file $file tell what went out', ({ types, invert, is }) => {
  expect(read(ofxOf(...types), invert).lines.map(({ amountCents }) => amountCents)).toEqual(is);
});

// Both senseless rows have a day but no usable amount: "??" is no number, and the one with twenty
// nines is too large. Each adds one to `unread`.
test('the bill of a card shows purchases as positive, and a line that makes no sense is counted', () => {
  const senseless = `2026-03-03,Loja,??\n2026-03-03,Loja,${'9'.repeat(20)}.00\n`;
  const bill = read(`date,title,amount\n2026-03-02,Mercado,45.90\n${senseless}`, true);
  expect(movementsOf(bill)).toEqual([['2026-03-02', -4590, 'Mercado']]);
  expect(bill.unread).toBe(2);
});

// Fills the upload limit with rows of 40 cells and no heading. The row is plain ASCII, so its
// length in characters equals its bytes, and rounding down keeps the file within the limit.
test('a year of sales in many columns is read', () => {
  const sale = `03/11/2026;Venda;129,90;${'Aprovada;1.234,50;;'.repeat(12)}\n`;
  const file = sale.repeat(Math.floor(maxUploadBytes / sale.length));
  expect(read(file).unread).toBe(0);
});

// The first `MEMO` of a movement counts, so the long one replaces the original. The texts are
// cleaned before they are cut to 500 characters, so the patterns run over the full length.
test('a text as long as the file keeps nobody waiting', () => {
  const text = 'a'.repeat(600_000);
  const file = oldOfx.replace(/<NAME>/, `<MEMO>${text}b${text}</MEMO><NAME>${text}`);
  expect(movementsOf(read(file))[0]?.[2]).toHaveLength(500);
});

// The title has half a million letters. A pattern that starts anew at each "saldo" and scans to
// the end would need time that grows with the square of that length.
test('a title that says one thing over and over keeps nobody waiting', () => {
  const title = `${'saldo'.repeat(100_000)} anterior`;
  expect(movementsOf(read(`Data;Valor;${title}\n03/11/2026;1,00;`))).toHaveLength(1);
});

// In the file cut by commas, each row has four cells under three titles, with "-129" and "90" side
// by side. The last two differ by one byte in size: separators up to the limit are refused for
// their number, and one byte more for the size. That text is also blank, so the size has to be
// checked before the emptiness.
test.each([
  { file: 'empty', text: ' \n', message: /vazio/ },
  { file: 'a PDF', text: '%PDF-1.7\n1 0 obj\n<< /Type /Catalog >>', message: /OFX ou CSV/ },
  { file: 'another table', text: 'Nome;Telefone\nJoana;119\n', message: /OFX ou CSV/ },
  {
    file: 'cut by the commas of its amounts',
    text: 'Data,Texto,Valor\n03/11/2026,Luz,-129,90\n04/11/2026,Boleto,-1.234,56\n',
    message: /^O arquivo usa vírgula nos valores/,
  },
  { file: 'cut short', text: oldOfx.slice(0, 600), message: /incompleto/ },
  { file: 'in dollars', text: oldOfx.replace('BRL\n', 'USD\n'), message: /em USD/ },
  {
    file: 'of a quiet month',
    text: '<OFX><BANKTRANLIST></BANKTRANLIST></OFX>',
    message: /nenhuma/,
  },
  { file: 'of many years', text: '01/03/26;1,00;Pix\n'.repeat(15_001), message: /período menor/ },
  { file: 'nothing but cells', text: ';'.repeat(maxUploadBytes), message: /período menor/ },
  { file: 'too large', text: ' '.repeat(maxUploadBytes + 1), message: /muito grande/ },
])('a file that is $file says what is wrong', ({ text, message }) => {
  expect(() => read(text)).toThrow(message);
});
