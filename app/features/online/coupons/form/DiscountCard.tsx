/*
 * Edits what the coupon takes off and the minimum order it needs. The card keeps no copy of the
 * form values: it reads them from `form.values` and sends each change back through `form.set` as a
 * partial update. The chosen kind decides which amount fields are mounted, while the minimum order
 * is there for each kind. Below the fields, a warning compares a fixed discount with the minimum
 * order.
 */
import {
  Card,
  CardBody,
  CardHeader,
  cx,
  DecimalInput,
  MoneyInput,
  OptionCards,
  useErrorAfterTyping,
  useIsTabletUp,
} from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import Percent from '~icons/ph/percent';
import Tag from '~icons/ph/tag';
import Truck from '~icons/ph/truck';
import { largeField } from './largeField.ts';
import type { CouponFormState } from './useCouponForm.ts';

/**
 * `as const` keeps the values as literal types, so that the chosen one fits `discountType` instead
 * of being any string. A kind added here also needs its own amount field or text in the card
 * below.
 */
const kinds = [
  { value: 'percent', label: 'Porcentagem', description: 'Ex.: 10% OFF', icon: <Percent /> },
  { value: 'fixed', label: 'Valor fixo', description: 'Ex.: R$ 20 OFF', icon: <Tag /> },
  {
    value: 'free_shipping',
    label: 'Frete grátis',
    description: 'Entrega por nossa conta',
    icon: <Truck />,
  },
] as const;

/**
 * Choosing another kind passes only `discountType` to `set`; this card doesn't clear the amounts
 * entered for the previous kind, it just stops showing their fields.
 */
export function DiscountCard({ form }: { form: CouponFormState }) {
  // A percentage of 0 stands for an empty field: the input gets `null` for 0, and clearing it
  // writes 0 back. A typed 12.5 passes through unchanged.
  const { values, set } = form;
  // Both amounts are in cents, so a discount of R$ 20 is 2000.
  const { discountType, fixedCents, minOrderCents } = values;
  const isTabletUp = useIsTabletUp();
  // Compares cents only for a fixed discount with a minimum order. A discount of 2000 with a
  // minimum of 1500 meets the condition; 2000 with 2000 doesn't. A minimum of 0 means that there
  // is none, and without the `> 0` test it would make every positive discount meet the condition.
  const takesMoreThanNeeded = useErrorAfterTyping(
    discountType === 'fixed' && minOrderCents > 0 && fixedCents > minOrderCents,
  );

  // From the `md` width on, a percentage has three fields in one row and a fixed value has two. On
  // narrower screens the main amount takes a full row, and the maximum discount and minimum order
  // share the next. `besideLargeField` is declared after the component, which works because it is
  // read only while rendering, when the module has been fully evaluated.
  return (
    <Card>
      <CardHeader title="Desconto" />
      <CardBody className="grid grid-cols-1 gap-4">
        <OptionCards
          aria-label="Tipo de desconto"
          columns={isTabletUp ? 3 : 1}
          options={kinds}
          value={discountType}
          onChange={(chosen) => set({ discountType: chosen })}
        />
        {discountType === 'free_shipping' && (
          <p className="flex items-start gap-2 text-label text-ink-2">
            <Truck aria-hidden="true" className="size-5 shrink-0" />O cliente não paga a taxa de
            entrega. Os produtos continuam com o preço normal.
          </p>
        )}
        <div
          className={cx(
            'grid grid-cols-2 gap-x-3 gap-y-4',
            discountType === 'percent' && 'md:grid-cols-[4fr_5fr_5fr]',
          )}
        >
          {discountType === 'percent' && (
            <FormField
              form={form}
              name="percent"
              label="Percentual de desconto"
              required
              className="max-md:col-span-full"
            >
              {(control) => (
                <DecimalInput
                  {...control}
                  allowEmpty
                  // A maximum would silently change a percentage above 100. Without it, the field keeps the typed value
                  // and shows an error message.
                  max={Number.POSITIVE_INFINITY}
                  maxLength={6}
                  value={values.percent || null}
                  className={largeField}
                  onChange={(percent) => set({ percent: percent ?? 0 })}
                />
              )}
            </FormField>
          )}
          {discountType === 'fixed' && (
            <FormField
              form={form}
              name="fixedCents"
              label="Valor do desconto"
              required
              className="max-md:col-span-full"
            >
              {(control) => (
                <MoneyInput
                  {...control}
                  allowEmpty
                  value={fixedCents}
                  className={largeField}
                  onChange={(cents) => set({ fixedCents: cents })}
                />
              )}
            </FormField>
          )}
          {discountType === 'percent' && (
            <FormField
              form={form}
              name="maxDiscountCents"
              label="Desconto máximo (opcional)"
              hint="Limita o valor em pedidos grandes."
            >
              {(control) => (
                <MoneyInput
                  {...control}
                  allowEmpty
                  value={values.maxDiscountCents}
                  className={besideLargeField}
                  onChange={(maxDiscountCents) => set({ maxDiscountCents })}
                />
              )}
            </FormField>
          )}
          <FormField
            form={form}
            name="minOrderCents"
            label="Pedido mínimo (opcional)"
            hint="Em branco: vale para qualquer valor."
            className={cx(discountType !== 'percent' && 'max-md:col-span-full')}
          >
            {(control) => (
              <MoneyInput
                {...control}
                allowEmpty
                value={minOrderCents}
                className={besideLargeField}
                onChange={(cents) => set({ minOrderCents: cents })}
              />
            )}
          </FormField>
        </div>
        {takesMoreThanNeeded && (
          <p role="status" className="font-medium text-label text-warning">
            O desconto é maior que o pedido mínimo. Confira os valores.
          </p>
        )}
      </CardBody>
    </Card>
  );
}

/** Makes an input as high as the large field beside it. */
const besideLargeField = 'md:[&>input]:h-14 md:[&>input]:rounded-xl';
