import { isBrought, type Order } from '@torvi/contracts';

interface FreightRow {
  label: string;
  hint?: string | undefined;
  /** An amount in cents, or the word that stands for it. */
  value: number | string;
  /** `minus` lowers the total, `quiet` says that there is nothing to pay. */
  kind?: 'minus' | 'quiet';
}

type Freight = Pick<
  Order,
  'deliveryType' | 'deliveryFeeCents' | 'shippingMethod' | 'shippingQuote' | 'couponCode'
>;

/** How the freight of an order is told in its totals: in one line, or with all that lowered it. */
export function freightRows(order: Freight): FreightRow[] {
  const { shippingQuote: quote, deliveryFeeCents: feeCents, deliveryType, couponCode } = order;
  const label = freightLabel(order);

  const { originalPriceCents, rule } = quote ?? {};
  const byRule = quote?.ruleDiscountCents ?? 0;
  const byCoupon = quote?.couponFreeShipping ? (quote.couponShippingDiscountCents ?? 0) : 0;
  // The shop may have agreed on another fee since: then the discounts don't lead to it any more.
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

/** What the shop does with a freight that it agrees on with the customer. */
export const freightActionLabel = ({ shippingQuote }: Freight) =>
  shippingQuote?.toAgree ? 'Informar frete' : 'Alterar frete';
