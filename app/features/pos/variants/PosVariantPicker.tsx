import { askToChoose, isFractionalUnit, type PosProduct } from '@torvi/contracts';
import { announceControlName, Form, Sheet, useIsDesktop } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { MeasureField } from '../lineSheets/MeasureField.tsx';
import { usePickerKeys } from './usePickerKeys.ts';
import { useVariantPick } from './useVariantPick.ts';
import type { VariantRequest } from './useVariantRequests.ts';
import { VariantDimensionChips } from './VariantDimensionChips.tsx';
import { VariantFooter } from './VariantFooter.tsx';
import { VariantHeader } from './VariantHeader.tsx';

interface PosVariantPickerProps {
  request: VariantRequest | undefined;
  onOpenChange: () => void;
  takeTypedAhead?: () => { text: string; isAnswer: boolean };
  /** `source` is the product's picture in this sheet, which flies to the cart. */
  onAdd: (
    product: PosProduct,
    variantId: string | null,
    quantity: number,
    source: HTMLElement | null,
  ) => void;
}

/** Asks for the variant and the quantity or weight of a product before it is added to the sale. */
export function PosVariantPicker({
  request,
  onOpenChange,
  takeTypedAhead = () => ({ text: '', isAnswer: false }),
  onAdd,
}: PosVariantPickerProps) {
  const pick = useVariantPick(request);
  const isDesktop = useIsDesktop();
  const picture = useRef<HTMLSpanElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const measure = useRef<HTMLInputElement>(null);
  const addButton = useRef<HTMLButtonElement>(null);

  function add() {
    // While the sheet is closing, `request` is already undefined. A second click must not add the product again.
    if (!request || !pick) return false;
    if (!pick.isComplete || pick.quantity <= 0) {
      if (addButton.current) announceControlName(addButton.current);
      return false;
    }
    onAdd(pick.product, pick.variant?.id ?? null, pick.quantity, picture.current);
    return true;
  }

  function choose(index: number, value: string, isByKey: boolean) {
    // Renders immediately, so that the add button is enabled and has the focus when Enter follows.
    const isComplete = flushSync(() => pick?.choose(index, value));
    if (isComplete && measure.current) measure.current.focus();
    else if (isComplete && isByKey) addButton.current?.focus();
  }

  usePickerKeys({
    enabled: isDesktop && request !== undefined,
    needsOnlyMeasure: Boolean(pick?.isComplete && isFractionalUnit(pick.product.unit)),
    takeTypedAhead,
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
    // Waits until the sheet has set its own initial focus.
    const timer = setTimeout(
      () => (nextChip(body.current) ?? measure.current ?? addButton.current)?.focus(),
      60,
    );
    return () => clearTimeout(timer);
  }, [isDesktop, request]);

  // Renders a closed sheet, so that opening it for the first product is animated too.
  if (!pick) return <Sheet open={false} onOpenChange={onOpenChange} title="" />;

  const { product, choices, isComplete } = pick;
  const isChoice = choices.groups.length > 0;
  return (
    <Sheet
      open={request !== undefined}
      onOpenChange={onOpenChange}
      size={isChoice ? 'md' : 'sm'}
      title={product.name}
      description={
        isChoice && askToChoose(...choices.groups.map(({ label }) => label)).replace(/\.?$/, '.')
      }
      footer={<VariantFooter pick={pick} onAdd={add} addButtonRef={addButton} />}
    >
      <div ref={body} className="grid gap-5">
        <VariantHeader pick={pick} pictureRef={picture} />
        {choices.groups.map((group) => (
          <VariantDimensionChips
            key={group.index}
            pick={pick}
            group={group}
            onChoose={(value, isByKey) => choose(group.index, value, isByKey)}
          />
        ))}
        {isFractionalUnit(product.unit) && (
          <Form onSubmit={add}>
            <MeasureField
              ref={measure}
              label="Quanto?"
              unit={product.unit}
              value={pick.quantity}
              onChange={pick.setQuantity}
              autoFocus={isComplete}
              inputSize="xl"
              enterKeyHint="done"
            />
          </Form>
        )}
      </div>
    </Sheet>
  );
}

/** Returns the first available button of the first group in which nothing is chosen yet. */
function nextChip(body: HTMLElement | null): HTMLElement | null | undefined {
  const groups = [...(body?.querySelectorAll('[role="radiogroup"]') ?? [])];
  const open = groups.find((group) => !group.querySelector('[aria-checked="true"]'));
  return open?.querySelector<HTMLElement>('button:enabled');
}
