import {
  areAlike,
  colours,
  findVariant,
  isSizeNamed,
  normalizeSearch,
  readGoods,
} from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';
import { variantsOf } from './likeness.ts';
import type { InvoiceItem } from './readInvoice.ts';

type Variant = StoredProduct['variants'][number];

/**
 * The one variant that a line names, in its text or in the supplier's note below it. What both leave out is as in
 * `known`, if that is told.
 */
export function variantOfLine(
  product: StoredProduct,
  item: InvoiceItem,
  known?: Variant,
): Variant | undefined {
  const text = readGoods(item.description);
  const note = readGoods(withoutCounts(product, item));
  if (sizesIn(product, note).size > 1) return undefined;

  const both = {
    words: [...text.words, ...note.words],
    amounts: [...text.amounts, ...note.amounts],
    letters: [...text.letters, ...note.letters],
  };
  const named = findVariant(product, both, known);
  // The number in a sentence may be anything: it raises a doubt, and settles nothing.
  const plainWords = [...sizeWords, ...colours, ...variantsOf(product).words, ...text.words];
  const isPlain = note.words.every((word) => plainWords.includes(word));
  return isPlain || named === findVariant(product, text, known) ? named : undefined;
}

const sizeWords = 'tam tamanho num nro numero numeracao grade voltagem para'.split(' ');

/** Sizes of the product's kind, also those that it doesn't come in. */
function sizesIn(product: StoredProduct, note: ReturnType<typeof readGoods>): Set<string> {
  const { amounts, letters } = variantsOf(product);
  const numbers = note.amounts.filter((amount) =>
    amounts.some((size) => areAlike(size, amount) || isSizeNamed(size, amount)),
  );
  return new Set([
    ...numbers.map(({ value }) => value),
    ...(letters.length > 0 ? note.letters : []),
  ]);
}

/** "P/2 M/3" names P and M, and "36/12" of 12 pairs is size 36. */
function withoutCounts(product: StoredProduct, item: InvoiceItem): string {
  const { amounts, letters } = variantsOf(product);
  const note = variantNoteOf(item);
  if (letters.length > 0 && amounts.length === 0) {
    return note.replace(/(?<!\d)[/:=x-]?\d\d?(?!\d)/g, ' ');
  }
  const isCount = (number: string) =>
    [item.sold, item.pieces].some((measure) => measure?.quantity === Number(number)) &&
    !amounts.some(({ value }) => value === number);
  return note.replace(/(\d+) ?[/:=x-] ?(\d+)\b/g, (both, size, count) =>
    isCount(count) ? size : both,
  );
}

/** What a note may say of sizes and colours: all but taxes, money, counts and the numbers of papers. */
export const variantNoteOf = ({ note }: InvoiceItem): string =>
  normalizeSearch(
    withoutOthers.reduce(
      (said, [pattern, rest]) => said.replace(pattern, rest),
      normalizeSearch(note ?? ''),
    ),
  );

const numberedWords = `
  ped pedido pedidos xped lote lotes lt nf nfe nf-e nota notas oc op os ordem item itens romaneio remessa contrato serie
  conforme conf colecao verao inverno vendedor vendedora cliente
  val validade venc vencimento fab fabricacao data entrega tel fone
  fci lei art artigo inc inciso anexo dec decreto conv convenio prot protocolo portaria res resolucao senado
  cst csosn cfop ncm cest pis cofins fcp st mva iva aliq aliquota base ibpt v?bc\\w* v?icms\\w* v?ipi\\w*`;

const withoutOthers: readonly (readonly [RegExp, string])[] = [
  // "O.C."
  [/\b([a-z])\.(?=[a-z]\b)/g, '$1'],
  [/r\$ ?[\d.,]+|[\d.,]+ ?%|[\d.]+[.,]00\b/g, ' '],
  // "12,36" is money, but "34,35,36" and "Num 34,35" are sizes.
  [/(?<![\d,]|^|\b(?:num|tam|numeros?|tamanhos?|numeracao|grade)[ .:]*)[\d.]+,\d\d(?![\d,])/g, ' '],
  // "Pedido de compra nº 35", "Lotes 35 e 36", "Art. 12"
  [
    new RegExp(
      `\\b(?:${numberedWords.trim().split(/\s+/).join('|')})(?![a-z])` +
        '(?:[\\s.:#º°-]|\\b(?:n|no|nr|num|numero|d[aeo]|compra|cliente|federal)\\b)*' +
        '(?:[\\da-z.,/-]*\\d[\\da-z.,/-]*(?: e (?=\\d))?)*',
      'g',
    ),
    ' ',
  ],
  [/\b\d+ ?(?:par|pares|prs|pcs?|pecas?|un|unid|unidades)\b/g, ' '],
  // "37/38-4" are 4 of size 37/38.
  [/\b(\d\d?[/-]\d\d?)[/=x-](?=\d)/g, '$1 '],
  [/[:,;()]| - |\bcor\b/g, ' '],
];
