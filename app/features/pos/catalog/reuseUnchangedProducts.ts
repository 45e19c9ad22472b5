import type { PosProduct } from '@torvi/contracts';

/**
 * A refreshed list in which products that did not change are the same objects as before, so that their
 * tiles are not drawn again, nor their names made searchable again. The whole catalogue is refreshed
 * after every sale: this takes a fraction of what a comparison at any depth would.
 */
export function reuseUnchangedProducts(before: PosProduct[], after: PosProduct[]): PosProduct[] {
  const known = new Map(before.map((product) => [product.id, product]));
  const products = after.map((product) => {
    const old = known.get(product.id);
    return old && isSame(old, product) ? old : product;
  });
  const isUnchanged =
    before.length === products.length && products.every((each, index) => each === before[index]);
  return isUnchanged ? before : products;
}

/** Compares flat records and lists of them or of texts, field by field as the server sends them all. */
function isSame<Row extends object>(before: Row, after: Row): boolean {
  // Looping over the fields themselves, without lists of them, takes a third of the time.
  for (const field in after) {
    const old = before[field];
    const fresh = after[field];
    if (old !== fresh && !(Array.isArray(old) && Array.isArray(fresh) && isSameList(old, fresh))) {
      return false;
    }
  }
  return true;
}

function isSameList(before: readonly unknown[], after: readonly unknown[]): boolean {
  return (
    before.length === after.length &&
    before.every((old, index) => {
      const fresh = after[index];
      return old === fresh || (isRecord(old) && isRecord(fresh) && isSame(old, fresh));
    })
  );
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;
