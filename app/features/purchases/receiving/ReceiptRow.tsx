import {
  formatQuantity,
  isFractionalUnit,
  joined,
  type PurchaseItem,
  verbOf,
} from '@torvi/contracts';
import { cx, Spoken, Thumbnail, typingPauseMs } from '@torvi/ui';
import { memo } from 'react';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { ProductName } from '#core/stock/ProductName.tsx';
import CheckCircle from '~icons/ph/check-circle-fill';
import { finalCostText } from '../items/ProductHead.tsx';
import { isBlocked } from './receipt.ts';

interface ReceiptRowProps {
  item: PurchaseItem;
  /** Total quantity that has arrived, including what is being received now. */
  arrived: number;
  onChange: (id: string, arrived: number) => void;
}

export const ReceiptRow = memo(function ReceiptRow({ item, arrived, onChange }: ReceiptRowProps) {
  const { id, variantName, unit, quantity, receivedQty, landedUnitCostCents } = item;
  const name = item.productName ?? item.description;
  const isComplete = receivedQty >= quantity;
  const entering = arrived - receivedQty;
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 border-t border-line py-3">
      <div className={cx('flex min-w-52 flex-1 items-center gap-3', isComplete && 'text-ink-2')}>
        <Thumbnail
          name={name}
          src={item.thumbUrl}
          size={40}
          rounded="lg"
          className={isComplete ? 'opacity-60' : undefined}
        />
        <div className="min-w-0">
          <p className="font-medium wrap-anywhere">
            <ProductName name={name} variant={variantName} />
          </p>
          <p className="text-caption text-ink-2 tabular-nums">
            {`Comprado ${formatQuantity(quantity, unit)}`}
            {receivedQty > 0 && ` · já recebido ${formatQuantity(receivedQty, unit)}`}
            {` · ${finalCostText(landedUnitCostCents, unit)}`}
          </p>
          {!isComplete && !isBlocked(item) && !item.entersStock && (
            <p className="text-caption text-ink-2">Sem controle de estoque: não entra no saldo.</p>
          )}
          {!isComplete && isBlocked(item) && (
            <p className="text-caption font-medium text-warning">
              {item.needsLink
                ? 'Vincule ao cadastro antes de receber.'
                : 'Unidade diferente do produto. Ajuste a linha antes.'}
            </p>
          )}
        </div>
      </div>
      {isComplete ? (
        <span className="ml-auto flex items-center gap-1.5 text-label font-medium text-success">
          <CheckCircle aria-hidden="true" className="size-4" />
          <span className="max-sm:sr-only">Recebido</span>
        </span>
      ) : (
        <span className="ml-auto">
          <QtyInput
            size="sm"
            aria-label={joined(' ', ['Recebido de', name, variantName])}
            value={arrived}
            min={receivedQty}
            fractional={isFractionalUnit(unit)}
            disabled={isBlocked(item)}
            onChange={(typed) => onChange(id, typed)}
          />
          {/* If nothing had arrived before, this quantity isn't announced, because it is the same as the one in the
              field. */}
          <Spoken pauseMs={typingPauseMs}>
            {receivedQty > 0 &&
              entering > 0 &&
              `${verbOf(entering, 'Entra', 'Entram')} ${formatQuantity(entering, unit)}`}
          </Spoken>
        </span>
      )}
    </li>
  );
});
