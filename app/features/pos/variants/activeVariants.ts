import type { PosProduct, PosVariant } from '@torvi/contracts';

/** Returns the variants that are still sold. Their order stays the same. */
export function activeVariants({ variants }: PosProduct): PosVariant[] {
  return variants.filter(({ isActive }) => isActive !== false);
}
