import type { PosProduct } from './posProduct.ts';

/**
 * Normalizes a typed or scanned code, so that it can be compared. Ignores case, and removes leading zeros from numbers
 * with more than 8 digits: spreadsheets drop such zeros, and scanners may add or drop some.
 */
export const codeKey = (code: string | null | undefined) =>
  (code ?? '')
    .trim()
    .toLowerCase()
    .replace(/^0+(?=\d{8,}$)/, '');

type CodedProduct = Pick<PosProduct, 'barcode' | 'code'> & {
  variants: readonly Pick<PosProduct['variants'][number], 'id' | 'barcode' | 'sku'>[];
};

/**
 * Returns the id of the variant that has the scanned code. Null: the code is the product's own, or several variants
 * have it, so that the seller has to choose.
 */
export function variantIdOfCode({ barcode, code, variants }: CodedProduct, scanned: string) {
  const isScanned = (each: string | null) => codeKey(each) === codeKey(scanned);
  const [variant, other] = variants.filter(
    (each) => isScanned(each.barcode) || isScanned(each.sku),
  );
  return isScanned(barcode) || isScanned(code) || other ? null : (variant?.id ?? null);
}
