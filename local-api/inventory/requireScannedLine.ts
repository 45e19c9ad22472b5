import { codeKey } from '@torvi/contracts';
import { products } from '../products/products.ts';
import { nameOf, type StockedItem, stockedItemsOf } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { countLines, type StoredCount, type StoredLine } from './counts.ts';

/**
 * Returns the line of the product or variant that has the scanned code now. The code may be newer than the count: users
 * often add an unknown code to a product and scan again. Fails if no line or several lines match.
 */
export function requireScannedLine({ db }: Call, count: StoredCount, code: string): StoredLine {
  const key = codeKey(code);
  const asked = { companyId: count.companyId, isListed: true, codeKeys: { lists: key } };
  const items = products.find(db, asked).flatMap((product) => {
    const all = stockedItemsOf(product);
    const own = all.filter((item) => ownCodes(item).includes(key));
    // A code of the whole product doesn't tell which variant was scanned, so all variants match.
    return own.length > 0 ? own : all;
  });
  const found = items.flatMap((item) => {
    const { product, variant } = item;
    const goods = { countId: count.id, productId: product.id, variantId: variant?.id ?? null };
    const line = countLines.first(db, goods);
    return line ? [{ line, name: nameOf(item) }] : [];
  });

  const [first, ...others] = found;
  if (!first) throw refuse.notFound(`Nenhum item desta contagem tem o código ${code}.`);
  if (others.length > 0) {
    const names = found.slice(0, 5).map(({ name }) => name);
    const more = found.length > names.length ? ' e outros' : '';
    throw refuse.conflict(
      `O código ${code} é de mais de um item: ${names.join(', ')}${more}. Digite a quantidade no item certo.`,
    );
  }
  return first.line;
}

function ownCodes({ product, variant }: StockedItem): string[] {
  const codes = variant ? [variant.sku, variant.barcode] : [product.code, product.barcode];
  return codes.map(codeKey);
}
