import type { FieldMessages, ShippingRule } from '@torvi/contracts';

/** Props of all components that edit where a rule applies. */
export interface ScopeProps {
  rule: ShippingRule;
  onChange: (changes: Partial<ShippingRule>) => void;
  faults: FieldMessages;
}
