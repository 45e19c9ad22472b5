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
  /** How many pieces of each colour and size were bought. */
  | { shows: 'grade'; productId: string };

interface EditorSheetsProps {
  sheet: EditorSheet | null;
  onChange: (sheet: EditorSheet | null) => void;
  purchase: Purchase | undefined;
  lines: readonly PurchaseDraftLine[];
  onLines: (lines: PurchaseDraftLine[]) => void;
  onReceived: (result: PurchaseReceiveResult) => void;
}

/** What opens over the purchase. A product that is picked goes on to its grade. */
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
