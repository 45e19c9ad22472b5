import type { PosProduct, PosVariant } from '@torvi/contracts';

/** Returns the variants that are still for sale, in the same order. */
export function activeVariants({ variants }: PosProduct): PosVariant[] {
  return variants.filter(({ isActive }) => isActive !== false);
}
