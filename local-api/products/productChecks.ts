import { codeKey, type OutputOf, type productChangeSchema } from '@torvi/contracts';
import { media } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { categories } from './categories.ts';
import { indexCodes, realBarcode } from './codes.ts';
import { codesOf, type StoredProduct } from './products.ts';

export type SentProduct = OutputOf<typeof productChangeSchema>;

/** Refuses a category, supplier or photo that the store doesn't have. */
export function demandReferences(
  call: Call,
  { categoryId, supplierId, imageMediaIds = [] }: SentProduct,
) {
  const fields: Record<string, string> = {};
  if (categoryId && !call.find(categories, categoryId)) {
    fields['categoryId'] = 'Esta categoria não existe mais. Escolha outra.';
  }
  if (supplierId && !call.find(suppliers, supplierId)) {
    fields['supplierId'] = 'Este fornecedor não existe mais. Escolha outro.';
  }
  if (!imageMediaIds.every((id) => call.find(media, id))) {
    fields['imageMediaIds'] = 'Uma das fotos não existe mais. Envie de novo.';
  }
  if (Object.keys(fields).length > 0) throw refuse.missing(fields);
}

export function demandDistinctOptionNames({ options = [] }: SentProduct) {
  const names = options.map(({ name }) => name.toLowerCase());
  const repeated = names.findIndex((name, index) => names.indexOf(name) < index);
  if (repeated < 0) return;
  throw refuse.fields({ [`options.${repeated}.name`]: 'Já existe uma variação com esse nome' });
}

export function demandFreeCodes(call: Call, product: StoredProduct, sent: SentProduct) {
  const fields = takenCodes(call, sent, codesOf(product));
  if (Object.keys(fields).length > 0) throw refuse.fields(fields);
}

/**
 * Returns an error message for each field whose code already belongs to another product: with a shared code, the
 * counter could sell the wrong one. Codes in `kept` are allowed, so that products that already share a code can still
 * be edited.
 */
export function takenCodes(
  { db, storeId }: Call,
  { code, barcode, variants = [] }: Pick<SentProduct, 'code' | 'barcode' | 'variants'>,
  kept: readonly (string | null)[] = [],
): Record<string, string> {
  const keptKeys = new Set(kept.map(codeKey));
  const places = [
    { field: 'code', wanted: code },
    { field: 'barcode', wanted: realBarcode(barcode) },
    ...variants.flatMap((variant, row) => [
      { field: `variants.${row}.sku`, wanted: variant.sku },
      { field: `variants.${row}.barcode`, wanted: realBarcode(variant.barcode) },
    ]),
  ].filter(({ wanted }) => wanted && !keptKeys.has(codeKey(wanted)));
  // Most changes contain no new code, so the products needn't be read.
  if (places.length === 0) return {};

  const index = indexCodes(db, storeId);
  const fields: Record<string, string> = {};
  for (const { field, wanted } of places) {
    const owner = index.find(wanted);
    if (owner) fields[field] = `O código ${wanted} já é de “${owner.name}”`;
  }
  return fields;
}
