import { formatMoney, formatQuantity, lineTotalCents } from '@torvi/contracts';
import { Button, QuantityStepper } from '@torvi/ui';
import type { RefObject } from 'react';
import type { VariantPick } from './useVariantPick.ts';
import { toChoose, variantPriceCents } from './variantChoice.ts';

interface VariantFooterProps {
  pick: VariantPick;
  sellsWithoutStock: boolean;
  onAdd: () => void;
  addButtonRef: RefObject<HTMLButtonElement | null>;
}

/** How many, and the button that adds them or says what is still to be chosen. */
export function VariantFooter({
  pick,
  sellsWithoutStock,
  onAdd,
  addButtonRef,
}: VariantFooterProps) {
  const { product, choices, choice, variant, quantity, setQuantity } = pick;
  const isLimited = variant && product.manageStock && !sellsWithoutStock;
  const missing = choices.groups.find(({ index }) => !choice.has(index));

  return (
    <div className="flex w-full items-center gap-3">
      <QuantityStepper
        value={quantity}
        onChange={setQuantity}
        min={1}
        max={isLimited ? Math.max(variant.stock, 1) : undefined}
      />
      <Button
        ref={addButtonRef}
        size="lg"
        disabled={!variant}
        onClick={onAdd}
        className="min-w-0 grow justify-between"
      >
        {variant ? (
          <>
            <span>Adicionar{quantity > 1 && ` ${formatQuantity(quantity)}`}</span>
            <span className="font-figures text-figure-md tabular-nums">
              {formatMoney(lineTotalCents(quantity, variantPriceCents(product, variant)))}
            </span>
          </>
        ) : (
          <span className="grow">Escolha {missing && toChoose(missing)}</span>
        )}
      </Button>
    </div>
  );
}
