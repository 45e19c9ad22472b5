import type { PosProduct } from './posProduct.ts';

/**
 * The form in which typed and scanned codes are compared. Capitals don't count, and neither do the zeros that fill a
 * barcode up to its length: spreadsheets drop them, and readers send more or fewer of them.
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
 * Which variant of its product a code stands for. Null for the product's own, and for one that its maker gave to
 * several sizes: then the seller chooses.
 */
export function variantIdOfCode({ barcode, code, variants }: CodedProduct, scanned: string) {
  const isScanned = (each: string | null) => codeKey(each) === codeKey(scanned);
  const [variant, other] = variants.filter(
    (each) => isScanned(each.barcode) || isScanned(each.sku),
  );
  return isScanned(barcode) || isScanned(code) || other ? null : (variant?.id ?? null);
}
