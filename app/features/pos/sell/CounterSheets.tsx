import type { PosProduct } from '@torvi/contracts';
import { CustomItemSheet } from '../lineSheets/CustomItemSheet.tsx';
import { QuickProductSheet } from '../lineSheets/QuickProductSheet.tsx';
import { QuickQuantitySheet } from '../lineSheets/QuickQuantitySheet.tsx';
import { OutboxSheet } from '../outbox/OutboxSheet.tsx';
import { BarcodeScannerDialog } from '../scanner/BarcodeScannerDialog.tsx';
import type { ProductSearch } from './productSearch.ts';

export type CounterSheetName = 'camera' | 'quantity' | 'custom' | 'product' | 'outbox';

interface CounterSheetsProps {
  sheet: CounterSheetName | null;
  setSheet: (sheet: CounterSheetName | null) => void;
  search: ProductSearch;
  onScan: (code: string) => unknown;
  onCreated: (product: PosProduct) => void;
}

/** Holds the sheets that the header opens, such as the barcode scanner and the list of unsent sales. */
export function CounterSheets({ sheet, setSheet, search, onScan, onCreated }: CounterSheetsProps) {
  const control = (name: CounterSheetName) => ({
    open: sheet === name,
    onOpenChange: (open: boolean) => setSheet(open ? name : null),
  });
  return (
    <>
      <BarcodeScannerDialog {...control('camera')} onDetect={onScan} />
      <QuickQuantitySheet {...control('quantity')} />
      <CustomItemSheet {...control('custom')} />
      <QuickProductSheet
        {...control('product')}
        product={soughtProduct(search)}
        onCreated={onCreated}
      />
      <OutboxSheet {...control('outbox')} />
    </>
  );
}

/** Returns the first values for a new product: the text that the user searched for, and the selected category. */
function soughtProduct(search: ProductSearch) {
  const { q, category } = search.getState();
  return {
    // Digits are probably a code, not a name.
    name: /^\d*$/.test(q.trim()) ? '' : q.trim(),
    categoryId: ['all', 'featured'].includes(category) ? null : category,
  };
}
