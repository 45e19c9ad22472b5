import { useState } from 'react';

export type SaleSheetName =
  'customer' | 'more' | 'discount' | 'coupon' | 'delivery' | 'notes' | 'seller';

/** Keeps track of which sheet with sale details is open. Only one can be open at a time. */
export function useSellSheet() {
  const [sheet, setSheet] = useState<SaleSheetName | null>(null);
  return { sheet, open: setSheet, close: () => setSheet(null) };
}
