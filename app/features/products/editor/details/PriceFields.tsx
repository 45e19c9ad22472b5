/*
 * Binds the promotional price and, for users who may see costs, the average cost to the shared
 * form. Typed amounts go into the form through `form.set`, and the hints are derived from the
 * form's values, so discount and profit follow the typing.
 */
import { formatMoney } from '@torvi/contracts';
import { MoneyInput } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';
import { grossProfit, promoHint } from './priceHints.ts';

/** Shows promotional price and cost, with the resulting discount and profit. */
export function PriceFields({ ctx }: { ctx: ProductFormContext }) {
  const { form, values, readOnly, canViewCost, product } = ctx;
  // Null while price or cost is missing or 0. The hint of the cost field then explains the field
  // instead of showing a profit.
  const profit = grossProfit(values);
  // Both inputs store `cents || null`, so a typed 0 ends up as null, the same as an empty field: 0
  // becomes null, 1990 stays 1990. The last purchase cost is tested with `!= null` instead, so a
  // last cost of 0 is still shown.
  return (
    <>
      <FormField
        form={form}
        name="promoPriceCents"
        label="Preço promocional"
        hint={promoHint(values)}
      >
        {(control) => (
          <MoneyInput
            {...control}
            allowEmpty
            disabled={readOnly}
            value={values.promoPriceCents}
            onChange={(cents) => form.set({ promoPriceCents: cents || null })}
          />
        )}
      </FormField>
      {canViewCost && (
        <FormField
          form={form}
          name="costCents"
          label="Custo médio"
          hint={
            <>
              {profit ? (
                <span className={profit.isLoss ? 'font-medium text-danger' : undefined}>
                  {profit.text}
                </span>
              ) : (
                'Quanto você paga em cada peça. As compras recebidas atualizam sozinhas.'
              )}
              {product?.lastCostCents != null && (
                <span className="block">Última compra: {formatMoney(product.lastCostCents)}</span>
              )}
            </>
          }
        >
          {(control) => (
            <MoneyInput
              {...control}
              allowEmpty
              placeholder="–"
              disabled={readOnly}
              value={values.costCents}
              onChange={(cents) => form.set({ costCents: cents || null })}
            />
          )}
        </FormField>
      )}
    </>
  );
}
