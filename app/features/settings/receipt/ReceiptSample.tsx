import { type ReceiptSettings, receiptStoreOf } from '@torvi/contracts';
import { useWidth } from '@torvi/ui';
import { type Ref, useMemo } from 'react';
import { paperPixels } from '#core/browser/paper.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ReceiptDocument } from '#features/orders/shared/receipt/ReceiptDocument.tsx';
import { sampleSale } from './sampleSale.ts';

interface ReceiptSampleProps {
  settings: ReceiptSettings;
  /** Element that contains nothing but the receipt, for the test print. */
  ref: Ref<HTMLDivElement>;
}

/** Shows the receipt of an example sale, with the settings on the page. */
export function ReceiptSample({ settings, ref }: ReceiptSampleProps) {
  const { company, user } = useMe();
  const order = useMemo(() => sampleSale(user.name), [user.name]);
  const [measure, width] = useWidth();
  const { copies, paperWidth } = settings;
  return (
    <div className="grid grid-cols-1 gap-3 rounded-2xl bg-surface-2 p-2 sm:p-4">
      <div ref={measure} className="overflow-x-auto">
        {/* If there isn't enough room, the receipt is scaled down instead of wrapped, so that each line ends at the
            same word as on paper. The scale is never below 80 %, so that the text stays readable. */}
        <div
          className="mx-auto w-max shadow-card"
          style={{ zoom: Math.max(0.8, Math.min(1, width / paperPixels(paperWidth) || 1)) }}
        >
          <div ref={ref}>
            <ReceiptDocument
              data={{ order, store: receiptStoreOf(company), settings }}
              paper={paperWidth}
            />
          </div>
        </div>
      </div>
      <p className="text-center text-caption text-ink-3">
        {`Prévia com uma venda de exemplo · ${copies} ${copies === 1 ? 'cópia' : 'cópias'}`}
      </p>
    </div>
  );
}
