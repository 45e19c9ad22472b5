import { formatMoney, type SaleDiscount } from '@torvi/contracts';
import {
  Button,
  Field,
  Input,
  ignoreScannedEnter,
  MoneyInput,
  PercentInput,
  SegmentedControl,
  Sheet,
} from '@torvi/ui';
import { type SubmitEvent, useEffect, useId, useRef } from 'react';
import { useCartStore } from '../cart/useCartStore.ts';
import { QuickPercents, quickPercentsWithin } from '../shared/QuickPercents.tsx';
import { useMaxDiscountPercent } from '../shared/useMaxDiscountPercent.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';
import { saleDiscountCents, saleDiscountRefusal } from './saleDiscount.ts';

interface SaleDiscountSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Of the goods, with the discounts that lines have already. */
  subtotalCents: number;
}

const types = [
  { value: 'percent', label: 'Porcentagem (%)' },
  { value: 'fixed', label: 'Valor (R$)' },
] as const;

const noDiscount: SaleDiscount = { type: 'percent', value: 0 };

/** A discount on the whole sale. */
export function SaleDiscountSheet({ open, onOpenChange, subtotalCents }: SaleDiscountSheetProps) {
  const given = useCartStore((cart) => cart.discount);
  const setDiscount = useCartStore((cart) => cart.setDiscount);
  const [form, change] = useSheetForm(open, givenDiscount);
  const limit = useMaxDiscountPercent();
  const formId = useId();
  const field = useRef<HTMLInputElement>(null);

  const { type, value, reason } = form;
  const discountCents = saleDiscountCents(form, subtotalCents);
  const refusal = saleDiscountRefusal(form, subtotalCents, limit);
  const percents = quickPercentsWithin(limit);
  const setValue = (next: number) => change({ value: next });

  // Whoever changes the kind of discount goes on by typing it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each kind has its own field.
  useEffect(() => field.current?.focus(), [type]);

  function apply(event: SubmitEvent) {
    event.preventDefault();
    setDiscount({ type, value }, reason.trim() || null);
    onOpenChange(false);
  }

  function remove() {
    setDiscount(null);
    onOpenChange(false);
  }

  return (
    <Sheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title="Dar desconto"
      description={limit < 100 ? `Seu limite de desconto é ${limit}% da venda.` : undefined}
      initialFocus={field}
      footer={
        <>
          {given && (
            <Button variant="outline" className="md:flex-1" onClick={remove}>
              Remover desconto
            </Button>
          )}
          <Button
            type="submit"
            form={formId}
            className="md:flex-1"
            disabled={value <= 0 || refusal !== undefined}
          >
            {discountCents > 0 ? `Aplicar − ${formatMoney(discountCents)}` : 'Aplicar'}
          </Button>
        </>
      }
    >
      <form id={formId} onSubmit={apply} onKeyDown={ignoreScannedEnter} className="grid gap-4">
        <SegmentedControl
          aria-label="Tipo de desconto"
          value={type}
          options={types}
          onChange={(next) => next !== type && change({ type: next, value: 0 })}
        />
        <Field error={refusal}>
          {(control) =>
            type === 'percent' ? (
              <PercentInput
                {...control}
                ref={field}
                aria-label="Desconto em porcentagem"
                inputSize="lg"
                placeholder="0"
                value={value === 0 ? null : value}
                onChange={setValue}
                onFocus={(event) => event.target.select()}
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
        <Field label="Motivo (opcional)">
          {(control) => (
            <Input
              {...control}
              value={reason}
              maxLength={200}
              autoComplete="off"
              placeholder="Ex.: cliente fiel"
              onChange={(event) => change({ reason: event.target.value })}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}

function givenDiscount() {
  const { discount, discountReason } = useCartStore.getState();
  return { ...(discount ?? noDiscount), reason: discountReason ?? '' };
}
