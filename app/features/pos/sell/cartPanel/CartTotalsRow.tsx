/*
 * Renders one label and value pair of the totals, with an optional remove button beside the label.
 * It outputs a `dt` and a `dd` inside a `div`, so it has to be placed in a `dl`.
 */
import { cx, IconButton } from '@torvi/ui';
import type { ReactNode } from 'react';
import XCircle from '~icons/ph/x-circle';

interface CartTotalsRowProps {
  label: string;
  value: ReactNode;
  /**
   * Colors the text of the row and is also passed on as the variant of the remove button. Without
   * it, the text is gray and the button gets its default variant.
   */
  tone?: 'danger' | undefined;
  /** Removes this discount or coupon from the sale. Undefined: the row has no remove button. */
  onClear?: (() => void) | undefined;
}

export function CartTotalsRow({ label, value, tone, onClear }: CartTotalsRowProps) {
  return (
    <div
      className={cx(
        'flex min-h-7 items-center justify-between gap-3 text-label',
        tone === 'danger' ? 'text-danger' : 'text-ink-2',
      )}
    >
      <dt className="flex min-w-0 items-center gap-0.5">
        <span className="cut">{label}</span>
        {onClear && (
          <IconButton
            size="sm"
            variant={tone}
            aria-label={`Remover ${label}`}
            onClick={onClear}
            className="-my-1"
          >
            <XCircle aria-hidden="true" />
          </IconButton>
        )}
      </dt>
      <dd className="shrink-0 font-figures font-semibold tabular-nums">{value}</dd>
    </div>
  );
}
