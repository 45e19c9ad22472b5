import type { PosProduct } from '@torvi/contracts';

/**
 * Returns the new list, but reuses the old objects of products that haven't changed, so that their tiles don't
 * re-render and their cached search texts stay valid.
 *
 * The catalogue is refetched after every sale, and this comparison is much faster than React Query's own.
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

/** Compares two records field by field, including lists of strings or records. Both must have the same fields. */
function isSame<Row extends object>(before: Row, after: Row): boolean {
  // `for…in` takes a third of the time of `Object.keys` here.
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
