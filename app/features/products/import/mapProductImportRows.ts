import {
  check,
  codeKey,
  maxCodeLength,
  maxNameLength,
  maxProductTextLength,
  normalizeSearch,
  productImportRowSchema,
  type Schema,
  truncate,
} from '@torvi/contracts';
import { type SheetRow, scientificNumber } from '#core/sheets/csv.ts';
import { normalizeHeader } from '#core/sheets/normalizeHeader.ts';
import { detectColumns } from './detectColumns.ts';
import type { ImportColumnKey } from './importColumns.ts';
import { type CellOf, createNumberReaders, type SheetNumberReaders } from './sheetNumbers.ts';

/** Product as read from one row of the spreadsheet. */
export interface ProductImportRow {
  /** Number of the row in the spreadsheet. */
  line: number;
  name: string;
  /** Null: the cell holds no amount of money. */
  priceCents: number | null;
  costCents: number | null;
  code: string | null;
  barcode: string | null;
  category: string | null;
  stock: number | null;
  description: string | null;
  /** Reasons why the row can't be imported. Empty: the row can be imported. */
  errors: string[];
  /** Text that names the earlier row with the same product: "mesmo código da linha 2". Absent: no duplicate. */
  repeats?: string;
}

export type ReadyRow = ProductImportRow & { priceCents: number };

export const isReady = (row: ProductImportRow): row is ReadyRow => row.errors.length === 0;

/** Tells whether the row becomes a new product. Doesn't check whether the store already has this product. */
export const isNew = (row: ProductImportRow) => isReady(row) && row.repeats === undefined;

/** Reads the rows below the titles. Rows with neither name nor price, such as notes, are left out. */
export function mapProductImportRows(table: SheetRow[]): ProductImportRow[] {
  const places = detectColumns(table);
  const rows = table.slice(1).map(({ line, cells }) => {
    const cellOf = (column: ImportColumnKey) => cells[places.get(column) ?? -1] ?? '';
    return { line, cellOf };
  });
  const numbers = createNumberReaders(rows.map(({ cellOf }) => cellOf));
  const products = rows
    .map(({ line, cellOf }) => ({ line, ...productOf(cellOf, numbers) }))
    .filter(({ name, priceCents }) => name !== '' || priceCents !== null);
  return withRepeats(products);
}

type Product = Pick<ProductImportRow, 'line' | 'code' | 'barcode'>;

/**
 * Marks rows that repeat the product of an earlier row: they have the same code, or the same name and no different
 * code. These rows are sent nevertheless, because they may contain a code or stock that the earlier row lacks.
 */
function withRepeats(rows: ProductImportRow[]): ProductImportRow[] {
  const byCode = new Map<string, Product>();
  const byName = new Map<string, Product[]>();
  return rows.map((row) => {
    if (!isReady(row)) return row;
    const { line, code, barcode } = row;
    const known = (each: string | null) => (each ? byCode.get(codeKey(each)) : undefined);
    const isFree = (each: string | null) => each !== null && !known(each);
    const name = normalizeSearch(row.name);
    const namesakes = byName.get(name) ?? [];
    const sameCode = known(code) ?? known(barcode);
    const earlier =
      sameCode ?? namesakes.find((each) => !(code && each.code) && !(barcode && each.barcode));
    const product = earlier ?? { line, code: null, barcode: null };
    if ((!product.code && isFree(code)) || (!product.barcode && isFree(barcode))) {
      product.code ??= code;
      product.barcode ??= barcode;
      for (const each of [product.code, product.barcode]) {
        if (each) byCode.set(codeKey(each), product);
      }
    }
    if (earlier) {
      const repeats = `mesmo ${sameCode ? 'código' : 'nome'} da linha ${earlier.line}`;
      return { ...row, repeats };
    }
    byName.set(name, [...namesakes, product]);
    return row;
  });
}

// Limits of the server. Checked here, because one invalid row would make the server refuse the whole batch.
const limits = productImportRowSchema.entries;
const fits = (limit: Schema, value: unknown) => value !== null && check(limit, value).ok;

function productOf(cellOf: CellOf, { readPrice, readCost, readStock }: SheetNumberReaders) {
  const name = cellOf('name');
  // Some spreadsheets mark codes as text with a leading apostrophe, which isn't part of the code.
  const codeOf = (column: 'code' | 'barcode') => cellOf(column).replace(/^'/, '');
  const priceCents = readPrice(cellOf('price'));
  const costCents = readCost(cellOf('cost'));
  const stock = readStock(cellOf('stock'));
  // "SEM GTIN" and "0000" mean that the product has no barcode.
  const barcode = /[1-9]/.test(codeOf('barcode')) ? codeOf('barcode') : '';

  const errors: string[] = [];
  const addInvalid = (what: string, written: string) =>
    errors.push(written ? `${what} inválido (${truncate(written, 40)})` : `${what} inválido`);
  if (name === '') errors.push('sem nome');
  if (isTotal(name)) errors.push('é um total, não um produto');
  if (name.length > maxNameLength) errors.push(`nome com mais de ${maxNameLength} letras`);
  if (!priceCents || !fits(limits.priceCents, priceCents)) addInvalid('preço', cellOf('price'));
  if (cellOf('cost') !== '' && !fits(limits.costCents, costCents))
    addInvalid('custo', cellOf('cost'));
  if (cellOf('stock') !== '' && !fits(limits.stock, stock)) addInvalid('estoque', cellOf('stock'));
  // Spreadsheets turn long codes into numbers such as "1,2E+3", which have lost digits. Without "+", a text such as
  // "12E3" may be a real code.
  const lostCode = scientificNumber.test(codeOf('code')) && codeOf('code').includes('+');
  if (lostCode) errors.push('código em notação científica (formate a coluna como texto)');
  if (scientificNumber.test(barcode)) {
    errors.push('código de barras em notação científica (formate a coluna como texto)');
  }

  const text = (value: string, maxLength: number) => value.slice(0, maxLength) || null;
  return {
    name: name.slice(0, maxNameLength),
    priceCents,
    costCents,
    code: text(codeOf('code'), maxCodeLength),
    barcode: text(barcode, maxCodeLength),
    category: text(cellOf('category'), 60),
    stock,
    description: text(cellOf('description'), maxProductTextLength),
    errors,
  };
}

/** Tells whether the name belongs to a total below the list: "Total geral do estoque (R$)", "Soma". */
function isTotal(name: string): boolean {
  const sum = /\b(subtotal|total|totais|soma)\b/;
  const beside =
    /\b(sub|valor|quantidade|qtde?|geral|estoque|produtos|itens|pecas|lista|em|no|d[aeo]s?|r|\d+)\b/g;
  const words = normalizeHeader(name);
  return sum.test(words) && words.replace(beside, '').replace(sum, '').trim() === '';
}
