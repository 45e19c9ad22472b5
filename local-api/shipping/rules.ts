/*
 * Applies the store's shipping rules to one delivery option. `withRule` takes the first rule that
 * is active and fits the kind of delivery, the order value and the customer's place; `reaches`
 * checks the place and `priceBy` works out the new price. The option passed in isn't modified: the
 * caller gets back either the same object or a changed copy.
 */
import {
  type DayKey,
  formatMoney,
  isShippingRuleActive,
  normalizeSearch,
  percentOf,
  type ShippingQuoteOption,
  type ShippingRule,
  shippingRuleBadge,
} from '@torvi/contracts';
import type { Place } from '../services/places.ts';

/** Facts about a delivery that the store's shipping rules check. */
export interface RuleCase {
  today: DayKey;
  /**
   * Compared as text with the bounds of the CEP ranges, so it needs their form: eight digits with
   * leading zeros and no hyphen.
   */
  zipCode: string;
  customer: Place;
  /** Distance by road. Undefined: the street of the store or of the customer is unknown. */
  exactKm: number | undefined;
  goodsCents: number;
}

/** Changes the price of a delivery option by the first rule that applies to it. */
export function withRule(
  option: ShippingQuoteOption,
  rules: readonly ShippingRule[],
  asked: RuleCase,
): ShippingQuoteOption {
  if (!option.available) return option;
  // The order of the rules matters. Once one fits, later ones aren't tried, even if it leaves the
  // price as it was.
  const rule = rules.find(
    (each) =>
      isShippingRuleActive(each, asked.today) &&
      (each.appliesTo === 'all' || each.appliesTo === option.kind) &&
      asked.goodsCents >= (each.minOrderCents ?? 0) &&
      reaches(each, asked),
  );
  if (!rule) return option;

  const before = option.priceCents;
  const priceCents = priceBy(rule, before);
  if (priceCents === before || priceCents === null) return option;
  const badge = shippingRuleBadge(rule);
  // An option whose price was still to be agreed can get one from a free or fixed-price rule. The
  // reason for the missing price is then cleared, and the discount is 0 because there is no
  // earlier price to compare.
  return {
    ...option,
    reason: null,
    priceCents,
    originalPriceCents: before,
    discountCents: before === null ? 0 : before - priceCents,
    rule: { name: rule.name },
    breakdown: {
      notes: [...option.breakdown.notes, `${badge}: o frete sai por ${formatMoney(priceCents)}.`],
    },
  };
}

/**
 * A discount needs a known price, so null stays null there. With a price of 12.00, a discount of
 * 50.00 gives 0, and a fixed price of 30.00 leaves 12.00.
 */
function priceBy({ effect, value }: ShippingRule, priceCents: number | null): number | null {
  if (effect === 'free') return 0;
  if (effect === 'fixed_price') return Math.min(priceCents ?? value, value);
  if (priceCents === null) return null;
  const discountCents = effect === 'percent' ? percentOf(priceCents, Math.min(value, 100)) : value;
  return Math.max(priceCents - discountCents, 0);
}

function reaches(rule: ShippingRule, { customer, zipCode, exactKm }: RuleCase): boolean {
  switch (rule.scope) {
    case 'states':
      return customer.state !== null && rule.states.includes(customer.state);
    case 'cities': {
      const city = normalizeSearch(customer.city ?? '');
      return rule.cities.some(
        (each) => each.state === customer.state && normalizeSearch(each.city) === city,
      );
    }
    case 'cep_ranges':
      return rule.cepRanges.some(({ from, to }) => from <= zipCode && zipCode <= to);
    case 'radius':
      // An unknown distance never matches, and a rule without a radius counts as 0 km.
      return exactKm !== undefined && exactKm <= (rule.radiusKm ?? 0);
    default:
      return true;
  }
}
