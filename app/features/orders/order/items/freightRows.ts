import { isBrought, type Order } from '@torvi/contracts';

interface FreightRow {
  label: string;
  hint?: string | undefined;
  /** Amount in cents, or a text such as "Grátis". */
  value: number | string;
  /** `minus`: the amount is subtracted. `quiet`: there is no amount to pay, so the row is grey. */
  kind?: 'minus' | 'quiet';
}

type Freight = Pick<
  Order,
  'deliveryType' | 'deliveryFeeCents' | 'shippingMethod' | 'shippingQuote' | 'couponCode'
>;

/**
 * Returns the rows for the delivery fee in an order's totals: a single row, or the original price, its discounts and
 * the final fee.
 */
export function freightRows(order: Freight): FreightRow[] {
  const { shippingQuote: quote, deliveryFeeCents: feeCents, deliveryType, couponCode } = order;
  const label = freightLabel(order);

  const { originalPriceCents, rule } = quote ?? {};
  const byRule = quote?.ruleDiscountCents ?? 0;
  const byCoupon = quote?.couponFreeShipping ? (quote.couponShippingDiscountCents ?? 0) : 0;
  // The discounts are shown only if they lead to the present fee. The store may have changed the fee later.
  if (
    originalPriceCents &&
    byRule + byCoupon > 0 &&
    originalPriceCents - byRule - byCoupon === feeCents
  ) {
    return [
      { label, hint: 'Valor sem desconto', value: originalPriceCents },
      ...minus('Desconto no frete', byRule, rule ? `Regra: ${rule.name}` : undefined),
      ...minus(`Cupom de frete grátis ${couponCode ?? ''}`.trim(), byCoupon),
      { label: 'Frete cobrado', value: feeCents || 'Grátis' },
    ];
  }
  if (feeCents > 0) return [{ label, value: feeCents }];
  if (isBrought(deliveryType)) {
    return [{ label, value: quote?.toAgree ? 'A combinar' : 'Grátis', kind: 'quiet' }];
  }
  return [];
}

function minus(label: string, cents: number, hint?: string): FreightRow[] {
  return cents > 0 ? [{ label, hint, value: cents, kind: 'minus' }] : [];
}

function freightLabel({ shippingQuote, shippingMethod, deliveryType }: Freight): string {
  const option = shippingQuote?.optionId ?? shippingMethod;
  if (option === 'pac') return 'Frete PAC';
  if (option === 'sedex') return 'Frete SEDEX';
  if (option === 'local' || deliveryType === 'delivery') return 'Entrega (motoboy)';
  return deliveryType === 'shipping' ? 'Frete' : 'Entrega';
}

export const freightActionLabel = ({ shippingQuote }: Freight) =>
  shippingQuote?.toAgree ? 'Informar frete' : 'Alterar frete';
