import { formatQuantity, type InventoryCountItem, verbOf } from '@torvi/contracts';
import { formatSignedMoney } from '#core/stock/texts.ts';
import Check from '~icons/ph/check-bold';

interface CountDifferenceProps {
  line: InventoryCountItem;
  canViewCost: boolean;
}

/** Shows whether a line is still uncounted, matches the stock, or has missing or surplus pieces. */
export function CountDifference({ line, canViewCost }: CountDifferenceProps) {
  const { countedQty, difference, differenceCostCents } = line;
  if (countedQty === null) return <span className="text-ink-3">Falta contar</span>;
  if (!difference) {
    return (
      <span className="inline-flex items-center gap-1 text-success">
        <Check aria-hidden="true" className="size-3.5" /> Confere
      </span>
    );
  }
  const isShort = difference < 0;
  const pieces = Math.abs(difference);
  const verb = isShort ? verbOf(pieces, 'Falta', 'Faltam') : verbOf(pieces, 'Sobra', 'Sobram');
  return (
    <span className={isShort ? 'text-danger' : 'text-info'}>
      <span className="font-semibold">
        {verb} {formatQuantity(pieces, line.unit)}
      </span>{' '}
      {canViewCost && !!differenceCostCents && (
        <span className="whitespace-nowrap">({formatSignedMoney(differenceCostCents)})</span>
      )}
    </span>
  );
}
