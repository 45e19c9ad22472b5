import type { Purchase, PurchaseReceiveResult } from '@torvi/contracts';
import { lateSheet } from '@torvi/ui';
import { replaceProduct } from '../grade/gradeLines.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

const ProductPickerSheet = lateSheet(
  async () => (await import('#features/products/shared/ProductPickerSheet.tsx')).ProductPickerSheet,
);
const PurchaseGradeSheet = lateSheet(
  async () => (await import('../grade/PurchaseGradeSheet.tsx')).PurchaseGradeSheet,
);
const ReceiveGoodsSheet = lateSheet(
  async () => (await import('../receiving/ReceiveGoodsSheet.tsx')).ReceiveGoodsSheet,
);

export type EditorSheet =
  | { shows: 'products' | 'receipt' }
  /** Table with a quantity for each colour and size of a product. */
  | { shows: 'grade'; productId: string };

interface EditorSheetsProps {
  sheet: EditorSheet | null;
  onChange: (sheet: EditorSheet | null) => void;
  purchase: Purchase | undefined;
  lines: readonly PurchaseDraftLine[];
  onLines: (lines: PurchaseDraftLine[]) => void;
  onReceived: (result: PurchaseReceiveResult) => void;
}

/** Renders the sheets of the purchase page. Choosing a product opens the table for its quantities. */
export function EditorSheets({
  sheet,
  onChange,
  purchase,
  lines,
  onLines,
  onReceived,
}: EditorSheetsProps) {
  const productId = sheet?.shows === 'grade' ? sheet.productId : undefined;
  const opening = (shows: EditorSheet['shows']) => ({
    open: sheet?.shows === shows,
    onOpenChange: (open: boolean) => !open && onChange(null),
  });
  return (
    <>
      <ProductPickerSheet
        {...opening('products')}
        title="Adicionar produto"
        onPick={({ id }) => onChange({ shows: 'grade', productId: id })}
      />
      <PurchaseGradeSheet
        {...opening('grade')}
        productId={productId}
        lines={lines.filter((line) => line.productId === productId)}
        onConfirm={(own) => productId && onLines(replaceProduct(lines, productId, own))}
      />
      {purchase && (
        <ReceiveGoodsSheet {...opening('receipt')} purchase={purchase} onReceived={onReceived} />
      )}
    </>
  );
}
