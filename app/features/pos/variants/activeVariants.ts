import type { PosProduct, PosVariant } from '@torvi/contracts';

/** The variants that can still be sold, in their own order. */
export function activeVariants({ variants }: PosProduct): PosVariant[] {
  return variants.filter(({ isActive }) => isActive !== false);
}
