import type { ShippingRule } from '../company/deliverySettings.ts';
import type { DayKey } from '../dates/days.ts';

/** Whether a rule counts on a day of the store. Its first and last day are included. */
export function isShippingRuleActive(rule: ShippingRule, day: DayKey): boolean {
  const { active, startsOn, endsOn } = rule;
  return active && (!startsOn || startsOn <= day) && (!endsOn || endsOn >= day);
}
