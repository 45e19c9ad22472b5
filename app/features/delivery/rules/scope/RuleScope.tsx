/*
 * Shows the kinds of area as chips and, below them, the editor for the selected kind. The rule and
 * its faults are passed down unchanged, and the editors report partial changes through the same
 * onChange. No state is held here, so the selected chip and the visible editor both follow from
 * the rule's scope.
 */
import { deliveryLimits, shippingRuleScopeLabels, shippingRuleScopes } from '@torvi/contracts';
import { Chip, DecimalField } from '@torvi/ui';
import { CepRanges } from './CepRanges.tsx';
import { CityPicker } from './CityPicker.tsx';
import type { ScopeProps } from './ScopeProps.ts';
import { StatePicker } from './StatePicker.tsx';

/**
 * Selects where a rule applies, for example in some states or a range of CEPs. States, cities or CEPs that the user has
 * entered are kept when another kind of area is selected.
 */
export function RuleScope({ rule, onChange, faults }: ScopeProps) {
  const { scope } = rule;
  // Selecting a chip sends only the scope, which is why the entries of the other kinds survive.
  // The radius field is given the upper limit but not the lower one; a radius that is too small or
  // missing is reported by checkRule and appears as the field's error.
  return (
    <fieldset className="grid min-w-0 gap-2.5">
      <legend className="mb-2 font-medium text-label">Onde vale</legend>
      <div className="flex flex-wrap gap-2">
        {shippingRuleScopes.map((value) => (
          <Chip
            key={value}
            aria-pressed={scope === value}
            selected={scope === value}
            onClick={() => onChange({ scope: value })}
          >
            {shippingRuleScopeLabels[value]}
          </Chip>
        ))}
      </div>
      {scope === 'all' && (
        <p className="text-caption text-ink-3">Vale para qualquer CEP do Brasil.</p>
      )}
      {scope === 'states' && <StatePicker rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'cities' && <CityPicker rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'cep_ranges' && <CepRanges rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'radius' && (
        <DecimalField
          label="Raio a partir da loja"
          hint="Usa os km de rua estimados da loja até o cliente. Só vale quando o CEP do cliente localiza a rua."
          error={faults['radiusKm']}
          allowEmpty
          suffix="km"
          decimals={1}
          max={deliveryLimits.ruleRadiusKm.max}
          value={rule.radiusKm}
          onChange={(radiusKm) => onChange({ radiusKm })}
        />
      )}
    </fieldset>
  );
}
