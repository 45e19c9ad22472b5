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

/** What the header opens: other ways to add goods, and the sales that wait for a connection. */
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

/** What was searched for in vain is registered next, in the category that was looked at. */
function soughtProduct(search: ProductSearch) {
  const { q, category } = search.getState();
  return {
    // A code is no name.
    name: /^\d*$/.test(q.trim()) ? '' : q.trim(),
    categoryId: ['all', 'featured'].includes(category) ? null : category,
  };
}
