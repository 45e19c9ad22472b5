/*
 * Holds the ready-made coupons offered to a store and turns a chosen one into form values. The key
 * selects a template, whose values are laid over `blankCoupon`, and the code is then made unique.
 */
import { uniqueCouponCode } from './couponCode.ts';
import { blankCoupon, type CouponForm } from './couponForm.ts';

interface CouponTemplate {
  /** Value of the query parameter `modelo` that selects this template. */
  key: string;
  title: string;
  description: string;
  /**
   * Fields left out keep their value from `blankCoupon`: `primeira-compra` names no discount type
   * and so stays `percent`. Amounts are in cents, so `150_00` is R$ 150.
   */
  values: Partial<CouponForm>;
}

export const couponTemplates: readonly CouponTemplate[] = [
  {
    key: 'primeira-compra',
    title: '10% na primeira compra',
    description: 'Conquiste clientes novos no catálogo',
    values: {
      code: 'BEMVINDA10',
      description: '10% de desconto na primeira compra',
      percent: 10,
      firstPurchaseOnly: true,
      maxRedemptionsPerCustomer: '1',
      channel: 'catalog',
      showInCatalog: true,
    },
  },
  {
    key: 'frete-gratis',
    title: 'Frete grátis acima de R$ 150',
    description: 'Aumente o valor de cada pedido',
    values: {
      code: 'FRETEGRATIS',
      description: 'Frete grátis em compras acima de R$ 150',
      discountType: 'free_shipping',
      minOrderCents: 150_00,
      channel: 'catalog',
    },
  },
  {
    key: 'volte-sempre',
    title: 'R$ 20 OFF para voltar',
    description: 'Traga de volta quem já comprou',
    values: {
      code: 'VOLTE20',
      description: 'R$ 20 de desconto em compras acima de R$ 200',
      discountType: 'fixed',
      fixedCents: 20_00,
      minOrderCents: 200_00,
      maxRedemptionsPerCustomer: '1',
    },
  },
];

/** Returns the initial values of a new coupon, from the template with this key if there is one. */
export function couponFromTemplate(key: string | null, taken: readonly string[]): CouponForm {
  const template = couponTemplates.find((each) => each.key === key);
  // The template must be spread last to win over the blank values. A null or unknown key adds
  // nothing.
  const form = { ...blankCoupon, ...template?.values };
  // With `VOLTE20` already taken, the form starts with `VOLTE20-2`.
  return { ...form, code: uniqueCouponCode(form.code, taken) };
}
