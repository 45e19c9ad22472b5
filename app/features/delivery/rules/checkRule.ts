import {
  deliveryLimits,
  type FieldMessages,
  formatKm,
  normalizeCep,
  type ShippingRule,
} from '@torvi/contracts';

const radiusLimits = deliveryLimits.ruleRadiusKm;

/** Returns error messages by field name, in the order of the fields. A rule without errors is valid. */
export function checkRule(rule: ShippingRule): FieldMessages {
  const { name, scope, effect, value, startsOn, endsOn } = rule;
  const faults: Record<string, string> = {};
  if (!name.trim()) faults['name'] = 'Dê um nome para a regra.';
  Object.assign(faults, checkScope[scope](rule));
  if (effect === 'percent' && (value < 1 || value > 100)) {
    faults['value'] = 'Informe um desconto entre 1% e 100%.';
  }
  if (effect === 'fixed' && value < 1) faults['value'] = 'Informe o valor do desconto.';
  if (startsOn && endsOn && startsOn > endsOn) {
    faults['endsOn'] = 'A data final vem antes da inicial.';
  }
  return faults;
}

const checkScope: Record<ShippingRule['scope'], (rule: ShippingRule) => FieldMessages> = {
  all: () => ({}),
  states: ({ states }) => (states.length > 0 ? {} : { states: 'Escolha pelo menos um estado.' }),
  cities: ({ cities }) => (cities.length > 0 ? {} : { cities: 'Adicione pelo menos uma cidade.' }),
  cep_ranges({ cepRanges }) {
    if (cepRanges.length === 0) return { cepRanges: 'Adicione pelo menos uma faixa de CEP.' };
    const faults = cepRanges.flatMap(({ from, to }, index) => {
      const [first, last] = [normalizeCep(from), normalizeCep(to)];
      const path = `cepRanges.${index}`;
      if (!first || !last) return [[path, 'Informe os dois CEPs com 8 números.']];
      return first > last ? [[path, 'O CEP inicial precisa ser menor ou igual ao final.']] : [];
    });
    return Object.fromEntries(faults);
  },
  radius({ radiusKm }) {
    if (radiusKm === null || radiusKm < radiusLimits.min) {
      return { radiusKm: `Informe um raio de pelo menos ${formatKm(radiusLimits.min)}.` };
    }
    return radiusKm > radiusLimits.max
      ? { radiusKm: `O raio máximo é ${formatKm(radiusLimits.max)}.` }
      : {};
  },
};

/**
 * Removes invalid postal code ranges and radii. They may be left over from a scope that was selected earlier, and the
 * server would refuse to save the delivery settings because of them.
 */
export const cleanRule = (rule: ShippingRule): ShippingRule => ({
  ...rule,
  cepRanges: rule.cepRanges.filter(({ from, to }) => normalizeCep(from) && normalizeCep(to)),
  radiusKm:
    rule.radiusKm !== null && rule.radiusKm >= radiusLimits.min && rule.radiusKm <= radiusLimits.max
      ? rule.radiusKm
      : null,
});
