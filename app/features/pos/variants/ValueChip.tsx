import { formatMoney, formatQuantity, joined } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { MouseEventHandler } from 'react';

interface ValueChipProps {
  label: string;
  /** Undefined: all values cost the same, or the price also depends on another choice. */
  priceCents?: number | undefined;
  /** Undefined: the product has no stock control, or no variant has this value. */
  stock?: number | undefined;
  unit: string;
  isChosen: boolean;
  isOutOfStock: boolean;
  disabled: boolean;
  tabIndex: number;
  onClick: MouseEventHandler;
}

/** Lets the user choose a size or another value, and shows how much of it is left. */
export function ValueChip({
  label,
  priceCents,
  stock,
  unit,
  isChosen,
  isOutOfStock,
  disabled,
  tabIndex,
  onClick,
}: ValueChipProps) {
  const price = priceCents === undefined ? undefined : formatMoney(priceCents);
  const left = stock === undefined ? undefined : formatQuantity(stock, unit);
  const stockText = left && (isOutOfStock ? 'sem estoque' : `${left} em estoque`);

  return (
    // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
    <button
      type="button"
      role="radio"
      aria-checked={isChosen}
      aria-label={joined(', ', [label, stockText, price])}
      disabled={disabled}
      tabIndex={tabIndex}
      onClick={onClick}
      className={cx(
        'flex min-h-12 min-w-14 flex-col items-center justify-center rounded-lg px-3 py-1.5 transition-[background-color,scale] duration-press active:scale-97 disabled:opacity-40 motion-reduce:active:scale-100',
        isChosen
          ? 'bg-ink text-bg'
          : 'bg-surface inset-ring inset-ring-line-strong enabled:hover:bg-surface-2',
        !isChosen && isOutOfStock && hatching,
      )}
    >
      <span className={cx('font-semibold', disabled && 'line-through')}>{label}</span>
      {price && <span className="text-caption tabular-nums">{price}</span>}
      {left && (
        <span className={cx('text-caption', !isChosen && stockClasses(stock, isOutOfStock))}>
          {left}
          {unit === 'un' && ' un.'}
        </span>
      )}
    </button>
  );
}

const hatching =
  'bg-[repeating-linear-gradient(-45deg,var(--color-surface-3)_0_1px,transparent_1px_6px)]';

function stockClasses(stock = 0, isOutOfStock: boolean) {
  if (isOutOfStock) return 'text-danger';
  return stock <= 2 ? 'text-warning' : 'text-ink-3';
}
