/*
 * Gives a discount on the whole sale, as a percentage or as a fixed amount, with an optional
 * reason. The form starts from the discount in the cart. Each render works out from the typed
 * values both the amount for the submit button and a possible refusal, which is shown at the field
 * and blocks submitting. The cart changes only when the user applies or removes the discount.
 */
import { formatMoney, maxReasonLength, type SaleDiscount } from '@torvi/contracts';
import {
  Button,
  Field,
  FormSheet,
  MoneyInput,
  PercentInput,
  remountOnOpen,
  replacedByTyping,
  SegmentedControl,
} from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { QuickPercents, quickPercentsWithin } from '../shared/QuickPercents.tsx';
import { useMaxDiscountPercent } from '../shared/useMaxDiscountPercent.ts';
import { saleDiscountCents, saleDiscountRefusal } from './saleDiscount.ts';

interface SaleDiscountSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Total of the items, after discounts on single lines. */
  subtotalCents: number;
}

const types = [
  { value: 'percent', label: 'Porcentagem (%)' },
  { value: 'fixed', label: 'Valor (R$)' },
] as const;

/**
 * Starting values for a sale without a discount. A value of 0 shows as an empty percentage field
 * and can't be submitted.
 */
const noDiscount: SaleDiscount = { type: 'percent', value: 0 };

export const SaleDiscountSheet = remountOnOpen(
  ({ open, onOpenChange, subtotalCents }: SaleDiscountSheetProps) => {
    // Only decides whether the button for removing is shown. The form takes its own copy of the
    // discount through `givenDiscount`.
    const given = useCartStore((cart) => cart.discount);
    const setDiscount = useCartStore((cart) => cart.setDiscount);
    const form = useForm(givenDiscount);
    const limit = useMaxDiscountPercent();
    // Shared by the percentage and the money input. Only one of them is mounted at a time, so the
    // ref points to the one on screen.
    const field = useRef<HTMLInputElement>(null);

    // One number serves both types, so switching the type resets it to 0. Otherwise the 10 of
    // "10%" would be taken over as an amount of money.
    const { type, value } = form.values;
    const discountCents = saleDiscountCents(form.values, subtotalCents);
    // Undefined means that the discount is allowed. A value of 0 is blocked separately in
    // `canSubmit`, so an untouched form doesn't depend on a refusal.
    const refusal = saleDiscountRefusal(form.values, subtotalCents, limit);
    // If no quick percentage fits within the user's limit, the list is empty and the whole row is
    // hidden.
    const percents = quickPercentsWithin(limit);
    const setValue = (next: number) => form.set({ value: next });

    // After changing the type of discount, the user types its value next.
    // biome-ignore lint/correctness/useExhaustiveDependencies: each kind has its own field.
    useEffect(() => field.current?.focus(), [type]);

    function apply({ reason }: typeof form.values) {
      // A reason of only spaces is stored as null, the same as no reason.
      setDiscount({ type, value }, reason.trim() || null);
      onOpenChange(false);
    }

    function remove() {
      setDiscount(null);
      onOpenChange(false);
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title="Dar desconto"
        description={limit < 100 ? `Seu limite de desconto é ${limit}% da venda.` : undefined}
        initialFocus={field}
        submitLabel={discountCents > 0 ? `Aplicar − ${formatMoney(discountCents)}` : 'Aplicar'}
        canSubmit={value > 0 && refusal === undefined}
        onSubmit={form.submit(apply)}
        otherAction={
          given && (
            <Button variant="outline" size="lg" onClick={remove}>
              Remover desconto
            </Button>
          )
        }
      >
        <SegmentedControl
          aria-label="Tipo de desconto"
          value={type}
          options={types}
          onChange={(next) => next !== type && form.set({ type: next, value: 0 })}
        />
        <Field error={refusal}>
          {(control) =>
            type === 'percent' ? (
              <PercentInput
                {...control}
                {...replacedByTyping}
                ref={field}
                aria-label="Desconto em porcentagem"
                inputSize="lg"
                placeholder="0"
                value={value === 0 ? null : value}
                onChange={setValue}
              />
            ) : (
              <MoneyInput
                {...control}
                ref={field}
                aria-label="Desconto em reais"
                inputSize="lg"
                allowEmpty
                value={value}
                onChange={setValue}
              />
            )
          }
        </Field>
        {type === 'percent' && percents.length > 0 && (
          <QuickPercents
            aria-label="Desconto rápido na venda"
            percents={percents}
            isChosen={(percent) => percent === value}
            onChoose={setValue}
          />
        )}
        <TextField
          form={form}
          name="reason"
          label="Motivo (opcional)"
          maxLength={maxReasonLength}
          placeholder="Ex.: cliente fiel"
          hint="Sai no recibo."
        />
      </FormSheet>
    );
  },
);

/**
 * Reads the cart without subscribing, as a starting point for the form. A discount of 10 percent
 * without a reason gives type 'percent', value 10 and an empty reason, because the text field
 * needs a string and not null.
 */
function givenDiscount() {
  const { discount, discountReason } = useCartStore.getState();
  return { ...(discount ?? noDiscount), reason: discountReason ?? '' };
}
