import { Field, OptionCards } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { formatStockQty } from '#core/quantity/quantities.ts';
import type { TargetVariant } from './typedMovement.ts';

interface VariantChoiceProps {
  variants: readonly TargetVariant[];
  unit: string;
  value: string | null;
  onChange: (key: string) => void;
  error: string | undefined;
}

/**
 * Lets the user choose the variant to move. A long list scrolls within a limited height, so that the quantity field
 * stays visible. The last visible row is cut in half, to show that there are more.
 */
export function VariantChoice({ variants, unit, value, onChange, error }: VariantChoiceProps) {
  const list = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const chosen = list.current?.querySelector<HTMLElement>('[aria-checked=true]');
    if (chosen) list.current?.scrollTo({ top: chosen.offsetTop - 8 });
  }, []);

  return (
    <Field label="Variação" required error={error}>
      {(field) => (
        <div
          ref={list}
          className="relative -mx-1 -mt-1 max-h-57 overflow-y-auto overscroll-contain p-1"
        >
          <OptionCards
            {...field}
            aria-label="Variação"
            columns={variants.length > 1 ? 2 : 1}
            value={value}
            onChange={onChange}
            options={variants.map(({ key, name, stock }) => ({
              value: key,
              label: name,
              description: formatStockQty(stock, unit),
            }))}
          />
        </div>
      )}
    </Field>
  );
}
