import { useState } from 'react';

export type SaleSheetName =
  'customer' | 'more' | 'discount' | 'coupon' | 'delivery' | 'notes' | 'seller';

/** Which sheet of the sale is open: one at a time. */
export function useSellSheet() {
  const [sheet, setSheet] = useState<SaleSheetName | null>(null);
  return { sheet, open: setSheet, close: () => setSheet(null) };
}
