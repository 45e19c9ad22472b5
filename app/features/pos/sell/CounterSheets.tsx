import type { PosProduct } from '@torvi/contracts';
import { CustomItemSheet } from '../lineSheets/CustomItemSheet.tsx';
import { QuickProductSheet } from '../lineSheets/QuickProductSheet.tsx';
import { QuickQuantitySheet } from '../lineSheets/QuickQuantitySheet.tsx';
import { OutboxSheet } from '../outbox/OutboxSheet.tsx';
import { BarcodeScannerDialog } from '../scanner/BarcodeScannerDialog.tsx';

export type CounterSheetName = 'camera' | 'quantity' | 'custom' | 'product' | 'outbox';

interface CounterSheetsProps {
  sheet: CounterSheetName | null;
  setSheet: (sheet: CounterSheetName | null) => void;
  /** The category that new products belong to. */
  categoryId: string | null;
  onScan: (code: string) => unknown;
  onCreated: (product: PosProduct) => void;
}

/** What the header opens: other ways to add goods, and the sales that wait for a connection. */
export function CounterSheets({
  sheet,
  setSheet,
  categoryId,
  onScan,
  onCreated,
}: CounterSheetsProps) {
  const control = (name: CounterSheetName) => ({
    open: sheet === name,
    onOpenChange: (open: boolean) => setSheet(open ? name : null),
  });
  return (
    <>
      <BarcodeScannerDialog {...control('camera')} onDetect={onScan} />
      <QuickQuantitySheet {...control('quantity')} />
      <CustomItemSheet {...control('custom')} />
      <QuickProductSheet {...control('product')} categoryId={categoryId} onCreated={onCreated} />
      <OutboxSheet {...control('outbox')} />
    </>
  );
}
