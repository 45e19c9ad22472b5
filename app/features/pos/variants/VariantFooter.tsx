/*
 * Combines the quantity stepper with the add button, which shows the line total once the pick can
 * be added and otherwise what is still needed. Both work on the shared `pick`: the stepper writes
 * the quantity into it, and the button's text and state follow on the next render.
 */
import {
  askToChoose,
  chargedPriceCents,
  formatMoney,
  formatQuantity,
  isFractionalUnit,
  lineTotalCents,
} from '@torvi/contracts';
import { Button, QuantityStepper } from '@torvi/ui';
import type { RefObject } from 'react';
import type { VariantPick } from './useVariantPick.ts';

interface VariantFooterProps {
  pick: VariantPick;
  onAdd: () => void;
  addButtonRef: RefObject<HTMLButtonElement | null>;
}

/** Shows the quantity and the add button. If a choice is missing, the button says which one. */
export function VariantFooter({ pick, onAdd, addButtonRef }: VariantFooterProps) {
  const {
    product,
    choices,
    choice,
    variant,
    isComplete,
    stock,
    sellsWithoutStock,
    quantity,
    setQuantity,
  } = pick;
  // Complete choices aren't enough: the quantity starts at 0 while a weight or measure has yet to
  // be typed.
  const isReady = isComplete && quantity > 0;
  // The first open group in display order. If none is open and the button still isn't ready, the
  // quantity is what is missing.
  const missing = choices.groups.find(({ index }) => !choice.has(index));

  // The stepper's maximum is at least 1, so a stock of 0 or -2 can't put it below the minimum.
  return (
    <div className="flex w-full items-center gap-3">
      {!isFractionalUnit(product.unit) && (
        <QuantityStepper
          value={quantity}
          onChange={setQuantity}
          min={1}
          max={stock === undefined || sellsWithoutStock ? undefined : Math.max(stock, 1)}
        />
      )}
      <Button
        ref={addButtonRef}
        size="lg"
        block
        disabled={!isReady}
        onClick={onAdd}
        className="min-w-0 flex-wrap content-center justify-between gap-y-0 max-sm:px-3 max-sm:text-body"
      >
        {isReady ? (
          <>
            <span>
              Adicionar
              {quantity !== 1 && ` ${formatQuantity(quantity, product.unit)}`}
            </span>
            <span className="font-figures text-figure-md leading-tight tabular-nums">
              {formatMoney(lineTotalCents(quantity, chargedPriceCents(product, variant)))}
            </span>
          </>
        ) : (
          <span className="line-clamp-2 grow">
            {missing ? askToChoose(missing.label) : 'Digite quanto'}
          </span>
        )}
      </Button>
    </div>
  );
}
