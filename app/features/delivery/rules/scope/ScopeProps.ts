import type { FieldMessages, ShippingRule } from '@torvi/contracts';

/** What each way of choosing customers is given: the rule, and how to change it. */
export interface ScopeProps {
  rule: ShippingRule;
  onChange: (changes: Partial<ShippingRule>) => void;
  faults: FieldMessages;
}
