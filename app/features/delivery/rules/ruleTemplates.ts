/*
 * Provides the starting values for new rules: a neutral rule and three ready-made templates. The
 * templates are built from the neutral rule, so they name only the fields in which they differ
 * from it.
 */
import { brazilianStates, type Company, normalizeUf, type ShippingRule } from '@torvi/contracts';

/**
 * Copies made by spreading share these arrays, so replace the arrays of a rule and never push to
 * them.
 */
export const emptyRule: ShippingRule = {
  id: '',
  name: '',
  active: true,
  scope: 'all',
  states: [],
  cities: [],
  cepRanges: [],
  radiusKm: null,
  appliesTo: 'all',
  effect: 'free',
  value: 0,
  minOrderCents: null,
  startsOn: null,
  endsOn: null,
  badge: '',
};

/** Returns common shipping rules to start with, filled in with the store's city and state. */
export function ruleTemplates({ city, state }: Pick<Company, 'city' | 'state'>) {
  // Without a usable state code, the texts fall back to general wording and the lists stay empty.
  const uf = normalizeUf(state);
  // A city counts only together with its state, since a rule stores the two as a pair.
  const town = city?.trim();
  const rule = (values: Partial<ShippingRule>): ShippingRule => ({ ...emptyRule, ...values });
  return [
    {
      title: 'Frete grátis na minha cidade',
      description: `Acima de um valor, para clientes ${town && uf ? `de ${town}/${uf}` : 'da sua cidade'}.`,
      rule: rule({
        scope: 'cities',
        cities: town && uf ? [{ city: town, state: uf }] : [],
        minOrderCents: 199_00,
      }),
    },
    {
      title: 'Desconto no frete para o meu estado',
      description: `Ex.: 50% nos Correios para ${uf ? brazilianStates[uf].name : 'o seu estado'}.`,
      rule: rule({
        scope: 'states',
        states: uf ? [uf] : [],
        appliesTo: 'shipping',
        effect: 'percent',
        value: 50,
      }),
    },
    {
      title: 'Entrega perto da loja por preço fixo',
      description: 'Ex.: até 5 km por R$ 5,00 na entrega própria.',
      rule: rule({
        scope: 'radius',
        radiusKm: 5,
        appliesTo: 'local',
        effect: 'fixed_price',
        value: 5_00,
      }),
    },
  ];
}
