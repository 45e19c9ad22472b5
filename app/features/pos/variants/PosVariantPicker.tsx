import { askToChoose, type PosProduct } from '@torvi/contracts';
import { Sheet, useIsDesktop } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { StockNotice } from './StockNotice.tsx';
import { usePickerKeys } from './usePickerKeys.ts';
import { useVariantPick } from './useVariantPick.ts';
import type { VariantRequest } from './useVariantRequests.ts';
import { VariantDimensionChips } from './VariantDimensionChips.tsx';
import { VariantFooter } from './VariantFooter.tsx';
import { VariantHeader } from './VariantHeader.tsx';

interface PosVariantPickerProps {
  request: VariantRequest | undefined;
  onClose: () => void;
  /** `source` is the picture that was being looked at. */
  onAdd: (
    product: PosProduct,
    variantId: string,
    quantity: number,
    source: HTMLElement | null,
  ) => void;
}

/** Asks which colour, size or other variant of a product is sold, and how many. */
export function PosVariantPicker({ request, onClose, onAdd }: PosVariantPickerProps) {
  const sellsWithoutStock = useMe().company.settings.sales.allowNegativeStock;
  const pick = useVariantPick(request, sellsWithoutStock);
  const isDesktop = useIsDesktop();
  const picture = useRef<HTMLSpanElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const addButton = useRef<HTMLButtonElement>(null);

  function add() {
    // The sheet is still there as it closes, and a second press would add once more.
    if (!request || !pick?.variant) return false;
    onAdd(pick.product, pick.variant.id, pick.quantity, picture.current);
    return true;
  }

  function choose(index: number, value: string, isByKey: boolean) {
    const isComplete = pick?.choose(index, value);
    if (isComplete && isByKey) requestAnimationFrame(() => addButton.current?.focus());
  }

  usePickerKeys({
    enabled: isDesktop && request !== undefined,
    onEnter: add,
    onType(text) {
      const groups = pick?.choices.groups.filter(({ kind }) => kind !== 'variant') ?? [];
      const group = groups.find(({ kind }) => kind === 'size' || groups.length === 1);
      const value = group?.values.find((each) => each.toUpperCase() === text.toUpperCase());
      if (group && value) choose(group.index, value, true);
    },
  });

  useEffect(() => {
    if (!isDesktop || !request) return;
    // By then the sheet has placed the focus itself.
    const timer = setTimeout(() => (nextChip(body.current) ?? addButton.current)?.focus(), 60);
    return () => clearTimeout(timer);
  }, [isDesktop, request]);

  // Closed, but there: the first product makes it slide in like every other.
  if (!pick) return <Sheet open={false} onOpenChange={onClose} title="" />;

  const { product, choices, choice, variant, quantity } = pick;
  return (
    <Sheet
      open={request !== undefined}
      onOpenChange={onClose}
      title={product.name}
      description={askToChoose(...choices.groups.map(({ label }) => label)).replace(/\.?$/, '.')}
      footer={
        <VariantFooter
          pick={pick}
          sellsWithoutStock={sellsWithoutStock}
          onAdd={add}
          addButtonRef={addButton}
        />
      }
    >
      <div ref={body} className="grid gap-5">
        <VariantHeader
          product={product}
          variants={choices.variants}
          chosen={variant}
          pictureRef={picture}
        />
        {choices.groups.map((group) => (
          <VariantDimensionChips
            key={group.index}
            product={product}
            choices={choices}
            group={group}
            choice={choice}
            onChoose={(value, isByKey) => choose(group.index, value, isByKey)}
            sellsWithoutStock={sellsWithoutStock}
          />
        ))}
        {variant && product.manageStock && quantity > variant.stock && (
          <StockNotice stock={variant.stock} sellsWithoutStock={sellsWithoutStock} />
        )}
      </div>
    </Sheet>
  );
}

/** Where the first dimension without a choice begins. */
function nextChip(body: HTMLElement | null): HTMLElement | null | undefined {
  const groups = [...(body?.querySelectorAll('[role="radiogroup"]') ?? [])];
  const open = groups.find((group) => !group.querySelector('[aria-checked="true"]'));
  return open?.querySelector<HTMLElement>('button:enabled');
}
