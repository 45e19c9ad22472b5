import type { ShippingRule } from '../company/deliverySettings.ts';
import type { DayKey } from '../dates/days.ts';

/** Tells whether a rule is valid on a day, including the rule's first and last day. */
export function isShippingRuleActive(rule: ShippingRule, day: DayKey): boolean {
  const { active, startsOn, endsOn } = rule;
  return active && (!startsOn || startsOn <= day) && (!endsOn || endsOn >= day);
}
