/*
 * Drops variants marked inactive; a missing `isActive` counts as active.
 */
import type { PosProduct, PosVariant } from '@torvi/contracts';

export function activeVariants({ variants }: PosProduct): PosVariant[] {
  return variants.filter(({ isActive }) => isActive !== false);
}
