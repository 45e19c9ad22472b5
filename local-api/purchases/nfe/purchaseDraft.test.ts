import { purchaseLineTotalCents } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { plainProduct, plainVariant } from '../../products/products.ts';
import { invoiceXml } from '../../testing/invoiceXml.ts';
import { findGoods } from './findGoods.ts';
import { extraCostsOf, linesOf } from './purchaseDraft.ts';
import { readInvoice } from './readInvoice.ts';

type InvoiceText = Parameters<typeof invoiceXml>[0];

const draftOf = (
  text: InvoiceText,
  products: Parameters<typeof findGoods>[1] = [],
  learnt: Parameters<typeof findGoods>[2] = new Map(),
) => {
  const invoice = readInvoice(Buffer.from(invoiceXml(text)));
  const lines = linesOf(invoice, findGoods(invoice.items, products, learnt));
  return { invoice, lines, costs: extraCostsOf(invoice, lines) };
};

const shirts = { name: 'CAMISETA', quantity: '10', total: '300.00' };

test.each<{ what: string; text: InvoiceText; lines: number[]; costs: [number, number, number] }>([
  {
    what: 'freight, insurance, IPI, ICMS-ST with its fund, and other costs',
    text: {
      lines: [shirts, { name: 'MEIA', total: '45.50' }],
      // 345.50 + 20.00 + 1.50 + 3.00 + 17.28 + 24.19 + 1.02
      totals: {
        vProd: '345.50',
        vFrete: '20.00',
        vSeg: '1.50',
        vOutro: '3.00',
        vIPI: '17.28',
        vST: '24.19',
        vFCPST: '1.02',
        vNF: '412.49',
      },
    },
    lines: [300_00, 45_50],
    costs: [20_00, 46_99, 0],
  },
  {
    what: 'taxes of one line, which the other one does not bear',
    text: {
      lines: [
        { name: 'XAMPU', quantity: '12', total: '120.00' },
        {
          name: 'COLÔNIA',
          quantity: '12',
          total: '120.00',
          taxes: { vIPI: '12.00', vICMSST: '22.00', vFCPST: '2.00' },
          more: { vDesc: '10.00' },
        },
      ],
      totals: {
        vProd: '240.00',
        vDesc: '10.00',
        vIPI: '12.00',
        vST: '22.00',
        vFCPST: '2.00',
        vNF: '266.00',
      },
    },
    lines: [120_00, 146_00],
    costs: [0, 0, 0],
  },
  {
    what: 'a sample that costs nothing but its taxes',
    text: {
      lines: [
        shirts,
        { name: 'COLÔNIA', total: '99.00', taxes: { vIPI: '9.90' }, more: { indTot: '0' } },
      ],
      totals: { vProd: '300.00', vIPI: '9.90', vNF: '309.90' },
    },
    lines: [300_00, 9_90],
    costs: [0, 0, 0],
  },
  {
    what: 'a discount on one line',
    text: {
      lines: [
        { ...shirts, more: { vDesc: '15.00' } },
        { name: 'MEIA', total: '45.50' },
      ],
      totals: { vProd: '345.50', vDesc: '15.00', vNF: '330.50' },
    },
    lines: [285_00, 45_50],
    costs: [0, 0, 0],
  },
  {
    what: 'a discount on the whole, and a tax that the buyer is let off',
    text: {
      lines: [shirts],
      // 300.00 - 15.00 - 12.00 + 8.00 + 2.00
      totals: { vDesc: '15.00', vICMSDeson: '12.00', vFrete: '8.00', vSeg: '2.00', vNF: '283.00' },
    },
    lines: [300_00],
    costs: [8_00, 0, 25_00],
  },
  {
    what: 'samples that cost nothing',
    text: {
      lines: [shirts, { name: 'MOSTRUÁRIO', total: '99.00', more: { indTot: '0' } }],
      totals: { vProd: '300.00', vNF: '300.00' },
    },
    lines: [300_00, 0],
    costs: [0, 0, 0],
  },
  {
    what: 'prices that no cent can tell, and grams that the shop does not keep',
    text: {
      lines: [
        // 12 for 10.00 are 0.8333333333 each; 1.2345 kg at 1,000.00 are 1,234.50.
        { name: 'BOTÃO', quantity: '12', total: '10.00' },
        { name: 'FIO DE PRATA', unit: 'KG', quantity: '1.2345', total: '1234.50' },
      ],
      totals: { vProd: '1244.50', vNF: '1244.50' },
    },
    lines: [10_00, 1234_50],
    costs: [0, 0, 0],
  },
  {
    what: 'bonus goods that the bill leaves out, beside freight and a discount on a line',
    text: {
      lines: [
        { ...shirts, more: { vDesc: '15.00' } },
        { name: 'CAMISETA BONIFICADA', total: '60.00' },
      ],
      totals: { vProd: '360.00', vDesc: '15.00', vFrete: '20.00', vNF: '365.00' },
      bill: { vOrig: '305.00', vLiq: '305.00' },
      installments: [
        ['2027-01-10', '152.50'],
        ['2027-02-10', '152.50'],
      ],
    },
    lines: [285_00, 60_00],
    costs: [20_00, 0, 60_00],
  },
  {
    what: 'boxes of 12',
    text: {
      lines: [{ name: 'MEIA', unit: 'CX12', quantity: '2', total: '200.00' }],
      totals: { vProd: '200.00', vIPI: '10.00', vNF: '210.00' },
    },
    // Exactly 200.00, not 24 × 8.33.
    lines: [200_00],
    costs: [0, 10_00, 0],
  },
])('the purchase comes to what the invoice says: $what', ({ text, lines, costs }) => {
  const draft = draftOf(text);
  const { freightCents, otherCostsCents, discountCents } = draft.costs;
  const lineCents = draft.lines.map(({ item }) => purchaseLineTotalCents(item));
  expect(lineCents).toEqual(lines);
  expect([freightCents, otherCostsCents, discountCents]).toEqual(costs);

  const goodsCents = lineCents.reduce((sum, cents) => sum + cents, 0);
  const { totalCents } = draft.invoice;
  expect(goodsCents + freightCents + otherCostsCents - discountCents).toBe(totalCents);
});

const product = (name: string, more: Partial<typeof plainProduct> = {}) => ({
  ...plainProduct,
  id: name,
  companyId: 'shop',
  name,
  priceCents: 10_00,
  createdAt: '',
  ...more,
});
const variant = (name: string, barcode: string | null = null) => ({
  ...plainVariant,
  id: name,
  name,
  barcode,
});

const polo = product('Camiseta polo');
const scarpin = product('Scarpin 7120', {
  variants: [variant('Preto / 35'), variant('Preto / 36')],
});
const boot = product('Bota texana', { variants: [variant('36'), variant('37')] });
const laces = product('Cadarço branco');
const flats = product('Sapatilha verniz');
const sandal = product('Sandália dourada');
const goods = [
  ...[boot, laces, flats, sandal],
  product('Sapatilha laço'),
  product('Camiseta básica', {
    variants: [variant('P / Branco', '7890001230017'), variant('M / Branco')],
  }),
  polo,
  scarpin,
  product('Sandália rasteira tiras 7120'),
  product('Vestido Lia', { variants: [variant('P / Preto')] }),
  product('Parafuso sextavado 5mm'),
  product('Meia cano alto', { unit: 'par', barcode: '7890001230024' }),
  product('Refil de água', { unit: 'cx' }),
  product('Bolsa azul', { barcode: '7890001230031' }),
  product('Bolsa azul grande', { barcode: '7890001230031' }),
];

const learntLine = (
  description: string,
  product: typeof polo,
  variantId: string | null = null,
  purchaseId = 'latest',
) => ({
  purchaseId,
  description,
  product,
  variantId,
});
const learnt = new Map([
  ['K7', [learntLine('POLO', polo)]],
  ['K8', [learntLine('PIQUE LT AB1234 VAL 10/27', polo)]],
  // First a code for all sizes, then a code for size 35 alone.
  [
    '71',
    [
      learntLine('SCARPIN 7120 PRETO 36', scarpin, 'Preto / 36'),
      learntLine('SCARPIN 7120 PRETO 35', scarpin, 'Preto / 35'),
    ],
  ],
  [
    '71-35',
    [
      learntLine('SCARPIN 7120 PRETO', scarpin, 'Preto / 35'),
      learntLine('SCARPIN 7120 PRETO', scarpin, 'Preto / 35', 'earlier'),
    ],
  ],
  // More texts than are compared with a line.
  ['K9', Array.from({ length: 30 }, (_, at) => learntLine(`PIQUE ${1001 + at}`, polo))],
  [
    '72',
    [
      ...Array.from({ length: 30 }, () => learntLine('SCARPIN 7120 BICO VERNIZ PRETO 36', scarpin)),
      learntLine('SCARPIN 7120 PRETO 35', scarpin),
    ],
  ],
  ['BT9', [learntLine('BOTA CARAMELO', boot, '36')]],
  ['BT8', [learntLine('BOTA PRETA', boot, '36'), learntLine('BOTA PRETA', boot, '36')]],
  // This supplier uses the number of the line as the code.
  ['1', [learntLine('CADARCO BRANCO', laces)]],
  ['2', [learntLine('SAPATILHA VERNIZ', flats)]],
  ['3', [learntLine('SANDALIA 8120 DOURADA', sandal)]],
  ['00', [learntLine('PRONTA ENTREGA', polo), learntLine('PRONTA ENTREGA', scarpin)]],
  ['0', [learntLine('POLO', polo), learntLine('SCARPIN', scarpin)]],
  ['X1', [learntLine('TORNEIRA BOIA VAL 1/2', laces)]],
]);

test.each([
  // Found by barcode, even with an additional zero in front.
  {
    line: { name: 'X', barcode: '07890001230017' },
    found: ['Camiseta básica', 'P / Branco', 'barcode'],
  },
  // Two products have this barcode, so it is ignored.
  { line: { name: 'X', barcode: '7890001230031' }, found: null },
  { line: { name: 'POLO LISA', code: 'K7' }, found: ['Camiseta polo', null, 'supplier_code'] },
  { line: { name: 'CALCA', code: 'K7' }, found: null },
  {
    line: { name: 'PIQUE LT AC9981 VAL 11/27', code: 'K8' },
    found: ['Camiseta polo', null, 'supplier_code'],
  },
  {
    line: { name: 'PIQUE 1030 ESTAMPADO', code: 'K9' },
    found: ['Camiseta polo', null, 'supplier_code'],
  },
  { line: { name: 'PIQUE 1030' }, found: ['Camiseta polo', null, 'name'] },
  { line: { name: 'SAPATILHA LACO', code: '1' }, found: ['Sapatilha laço', null, 'name'] },
  { line: { name: 'SAPATILHA GLITTER', code: '2' }, found: null },
  { line: { name: 'SANDALIA 8125 DOURADA', code: '9' }, found: null },
  { line: { name: 'SANDALIA 8120 DOURADA', code: '9' }, found: ['Sandália dourada', null, 'name'] },
  // A single earlier line isn't enough to know the size, nor are several lines of one invoice.
  { line: { name: 'BOTA CARAMELO', code: 'BT9' }, found: ['Bota texana', null, 'supplier_code'] },
  { line: { name: 'BOTA PRETA', code: 'BT8' }, found: ['Bota texana', null, 'supplier_code'] },
  {
    line: { name: 'SCARPIN 7120 PRETO 35', code: '71' },
    found: ['Scarpin 7120', 'Preto / 35', 'supplier_code'],
  },
  {
    line: { name: 'SCARPIN 7120 PRETO 37', code: '71' },
    found: ['Scarpin 7120', null, 'supplier_code'],
  },
  {
    line: { name: 'SCARPIN 7120 PRETO', code: '71-35' },
    found: ['Scarpin 7120', 'Preto / 35', 'supplier_code'],
  },
  // Only one of 31 earlier texts fits. The others have the same colour and size, which don't count.
  {
    line: { name: 'SCARPIN 7120 SALTO VERNIZ PRETO 36', code: '72' },
    found: ['Scarpin 7120', 'Preto / 36', 'supplier_code'],
  },
  { line: { name: 'SCARPIN 7125 PRETO 35', code: '71' }, found: null },
  { line: { name: 'SAIA', code: '0' }, found: null },
  { line: { name: 'PRONTA ENTREGA', code: '00' }, found: null },
  // "VAL 1/2" and "VAL 3/4" are sizes of valves, not dates, so the products differ.
  { line: { name: 'TORNEIRA BOIA VAL 3/4', code: 'X1' }, found: null },
  { line: { name: 'CAMISETA BASICA BRANCA M' }, found: ['Camiseta básica', 'M / Branco', 'name'] },
  { line: { name: 'CAM BASICA' }, found: ['Camiseta básica', null, 'name'] },
  { line: { name: 'CAMISETA' }, found: null },
  { line: { name: 'SANDALIA RASTEIRA TIRAS 7125' }, found: null },
  { line: { name: 'VESTIDO BIA PRETO P' }, found: null },
  { line: { name: 'PARAFUSO SEXTAVADO 6MM' }, found: null },
])('$line.name $line.code$line.barcode is $found', ({ line, found }) => {
  const [drafted] = draftOf(
    { lines: [{ ...line, total: '1.00' }], totals: { vNF: '1.00' } },
    goods,
    learnt,
  ).lines;
  const { productId, variantId } = drafted?.item ?? {};
  expect(productId ? [productId, variantId, drafted?.line.match?.by] : null).toEqual(found);
});

const shelf = [
  product('Tônica Piúva 350ml'),
  product('Graxa Macuco 20W50'),
  product('Cerveja Serra 473ml'),
  product('Óleo de motor 10W40'),
  product('Tinta acrílica 3,6L'),
  product('Café Serra 500g'),
  product('Luva soldável 25mm'),
  product('Ração cães'),
  product('Água mineral com gás 500ml'),
  product('Caneta'),
  product('Película Galaxy A54'),
  product('Cerveja Serrana lata 350ml'),
  product('Fio flexível 2,5mm preto'),
  product('Camisa polo', { variants: [variant('P'), variant('M')] }),
  product('Conjunto 2 peças', { variants: [variant('2'), variant('4')] }),
  product('Calça skinny', { variants: [variant('38', '7890001230048'), variant('40')] }),
  product('Capinha', { variants: [variant('iPhone 13'), variant('iPhone 13 Pro')] }),
  product('Dipirona 500mg 10 comprimidos'),
  product('Fralda geriátrica Vitamor G 8 un'),
  product('Creme dental Dentavi menta 90g'),
  product('Brinco argola prata 20mm'),
  product('Carrinho Turbozim'),
  product('Palheta 18 polegadas'),
  product('Retrovisor esquerdo Brisk 150'),
  product('Lâmpada LED 9W fria'),
  product('Espumante brut 750ml'),
  product('Lente mensal', { variants: [variant('-1.00'), variant('-2.00'), variant('+2.00')] }),
  product('Aquário 50L'),
  product('Notebook Faro 15 8GB'),
  product('Pingente letra', { variants: [variant('A'), variant('M')] }),
];

test.each([
  // Goods that are only similar to the store's products, and texts with a batch number.
  ['TE SOLDAVEL 25MM', null],
  ['LUVA SOLDAVEL 50MM', null],
  ['RACAO GATOS', null],
  ['AGUA MIN S/ GAS 500ML', null],
  ['ESTOJO P/ CANETA', null],
  ['TAMPA AQUARIO 50L', null],
  ['ESPUM BRUT S/ ALC 750ML', null],
  ['PELIC SAMSUNG A55', null],
  ['PELIC SAMSUNG A54 PLUS', null],
  ['DIPIRONA 500MG/ML GTS 10ML', null],
  ['DIPIRONA 500MG C/30 CPR', null],
  ['FR GERIATRICA VITAMOR M C/8', null],
  ['RETROVISOR BRISK 150 LD', null],
  ['LAMP LED 9W 3000K', null],
  ['ESPUM BRUT ROSE 750ML', null],
  ['TONICA PIUVA LT 473 VAL 10/27', null],
  ['GRAXA MACUCO LT 5W30 VAL 10/27', null],
  ['CERV SERRA LT 473 VAL 10/27', ['Cerveja Serra 473ml', null]],
  ['OLEO DE MOTOR LT 10W40 VAL 10/27', ['Óleo de motor 10W40', null]],
  ['TINTA ACRILICA LT 3.6 LITROS VAL 10/27', ['Tinta acrílica 3,6L', null]],
  ['CAFE SERRA LT 500 GRAMAS VAL 10/27', ['Café Serra 500g', null]],
  // Usual abbreviations of suppliers.
  ['PELIC SAMSUNG A54', ['Película Galaxy A54', null]],
  ['AG MINERAL C/ GAS 0,5L', ['Água mineral com gás 500ml', null]],
  ['CABO FLEX 2,5MM2 PTO RL 100M', ['Fio flexível 2,5mm preto', null]],
  ['DIPIRONA SOD 500MG C/10 CPR GEN', ['Dipirona 500mg 10 comprimidos', null]],
  ['COMPUTADOR NOTEBOOK FARO 15 8GB', ['Notebook Faro 15 8GB', null]],
  ['CARRINHO TURBOZIM S/ PILHA', ['Carrinho Turbozim', null]],
  ['PALHETA SLIM 18"', ['Palheta 18 polegadas', null]],
  ['RETROVISOR BRISK 150 LE PRETO', ['Retrovisor esquerdo Brisk 150', null]],
  ['LAMP LED 9W 6500K IP20', ['Lâmpada LED 9W fria', null]],
  ['LENTE MENSAL -2.00 C/6', ['Lente mensal', '-2.00']],
  ['LENTE MENSAL -4.25 C/6', ['Lente mensal', null]],
  ['PING LETRA A', ['Pingente letra', 'A']],
  // Abbreviations at the beginning that may have several meanings, or none.
  ['FR GERIATRICA VITAMOR G C/8', ['Fralda geriátrica Vitamor G 8 un', null]],
  ['CD DENTAVI MENTA 90G', ['Creme dental Dentavi menta 90g', null]],
  ['BR ARGOLA PRATA 925 20MM', ['Brinco argola prata 20mm', null]],
  ['BR CARRINHO TURBOZIM', ['Carrinho Turbozim', null]],
  // Letters and numbers that look like a size, and some that are one.
  ['CAMISA POLO M/C', ['Camisa polo', null]],
  ['CAMISA POLO P/ GESTAO', ['Camisa polo', null]],
  ['CAMISA POLO P/M', ['Camisa polo', null]],
  ['CAMISA POLO 2041-M', ['Camisa polo', 'M']],
  ['CONJ 2 PECAS', ['Conjunto 2 peças', null]],
  ['CONJ 2 PCS T.04', ['Conjunto 2 peças', '4']],
  ['CAPINHA IPH 13 PRO', ['Capinha', 'iPhone 13 Pro']],
])('%s is %j', (name, found) => {
  expect(linksOf([{ name }])).toEqual([found]);
});

test('a maker prints one barcode on all sizes, and the text tells them apart', () => {
  const lines = ['38', '40', '48', ''].map((size) => ({
    name: `CALCA SKINNY ${size}`,
    barcode: '7890001230048',
  }));
  expect(linksOf(lines).map((link) => link?.[1])).toEqual(['38', '40', null, null]);
  const [nameless = { name: '' }] = lines.slice(3);
  expect(linksOf([nameless])).toEqual([['Calça skinny', '38']]);
  expect(linksOf([nameless, nameless]).map((link) => link?.[1])).toEqual([null, null]);
  // The note below a line may list the sizes that came, or contain other data, such as taxes.
  const noted = (note: string) => linksOf([{ ...nameless, note }])[0]?.[1];
  expect(['TAM 40', '38/2 40/1', 'TAM 38', 'ICMS 18%, pedido 1240'].map(noted)).toEqual([
    null,
    null,
    '38',
    '38',
  ]);
});

test('of two articles on one invoice, only the one that is more like a product may be it', () => {
  const lines = [{ name: 'CERV SERRANA LT 350ML' }, { name: 'CERV SERRANA IPA LT 350ML' }];
  expect(linksOf(lines)).toEqual([['Cerveja Serrana lata 350ml', null], null]);
});

function linksOf(lines: readonly Omit<InvoiceText['lines'][number], 'total'>[]) {
  const invoice = {
    lines: lines.map((line) => ({ ...line, total: '1.00' })),
    totals: { vNF: '1.00' },
  };
  return draftOf(invoice, shelf).lines.map(
    ({ item: { productId, variantId } }) => productId && [productId, variantId],
  );
}

test('of several lines with one code and text, each has to be asked for its size', () => {
  const line = { name: 'SCARPIN 7120 PRETO', code: '71-35', total: '1.00' };
  const { lines } = draftOf({ lines: [line, line], totals: { vNF: '2.00' } }, goods, learnt);
  expect(lines.map(({ item }) => [item.productId, item.variantId])).toEqual([
    ['Scarpin 7120', null],
    ['Scarpin 7120', null],
  ]);
});

test.each([
  ['RACAO', { unit: 'SC', quantity: '4', taxed: { unit: 'KG', quantity: '60.0000' } }, [60, 'kg']],
  ['MANGUEIRA', { unit: 'RL', quantity: '1' }, [1, 'rl']],
  ['SANDALIA', { unit: 'PAR', quantity: '4', taxed: { unit: 'UN', quantity: '8' } }, [4, 'un']],
  ['CHINELO', { unit: 'PAR', quantity: '4', taxed: { unit: 'UN', quantity: '8' } }, [4, 'par']],
  ['SANDALIA', { unit: 'CX', quantity: '3', taxed: { unit: 'UN', quantity: '3' } }, [3, 'cx']],
  ['SANDALIA', { unit: 'CX', quantity: '3', taxed: { unit: 'UN', quantity: '36' } }, [36, 'un']],
  ['SANDALIA', { unit: 'UN', quantity: '2', taxed: { unit: 'PAR', quantity: '24' } }, [24, 'un']],
  ['SANDALIA', { unit: 'SC', quantity: '4', taxed: { unit: 'UN', quantity: '4' } }, [4, 'un']],
  ['SANDALIA', { unit: 'MI', quantity: '2', taxed: { unit: 'UN', quantity: '2' } }, [2, 'mi']],
])('%s in %j enters as %j, for the same money', (name, measures, entered) => {
  const shop = [
    product('Ração', { unit: 'kg' }),
    product('Mangueira', { unit: 'm' }),
    product('Sandália'),
  ];
  const { lines } = draftOf(
    { lines: [{ name, ...measures, total: '600.00' }], totals: { vNF: '600.00' } },
    shop,
  );
  expect(lines.map(({ item }) => [item.quantity, item.unit])).toEqual([entered]);
  expect(lines.map(({ item }) => purchaseLineTotalCents(item))).toEqual([600_00]);
});

test('boxes stay boxes for a shop that sells them so', () => {
  const box = { unit: 'CX12', quantity: '2', total: '24.00' };
  const { lines } = draftOf(
    {
      lines: [
        { ...box, name: 'REFIL DE AGUA' },
        { ...box, name: 'GARRAFA' },
      ],
      totals: { vNF: '48.00' },
    },
    goods,
  );
  expect(lines.map(({ item }) => [item.quantity, item.unit, item.unitCostCents])).toEqual([
    [2, 'cx', 12_00],
    [24, 'un', 1_00],
  ]);
});
