/*
 * Checks which faults checkRule reports for a rule, and what cleanRule removes before a rule is
 * saved. Both tests build their input with the same helper, which changes single fields of an
 * otherwise valid rule.
 */
import type { ShippingRule } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { checkRule, cleanRule } from './checkRule.ts';
import { emptyRule } from './ruleTemplates.ts';

/**
 * Without changes this rule passes checkRule, as the first case of the table shows. The faults in
 * the other cases therefore come only from the values that they set.
 */
const rule = (values: Partial<ShippingRule>): ShippingRule => ({
  ...emptyRule,
  name: 'Regra',
  ...values,
});
const range = (from: string, to: string) => ({ from, to });

test.each<[Partial<ShippingRule>, Record<string, string>]>([
  [{}, {}],
  [
    { name: ' ', scope: 'states' },
    { name: 'Dê um nome para a regra.', states: 'Escolha pelo menos um estado.' },
  ],
  [{ scope: 'cep_ranges', cepRanges: [range('74000000', '74000000')] }, {}],
  [
    {
      scope: 'cep_ranges',
      cepRanges: [range('00000000', '74000000'), range('75000000', '74000000')],
    },
    {
      'cepRanges.0': 'Informe os dois CEPs com 8 números.',
      'cepRanges.1': 'O CEP inicial precisa ser menor ou igual ao final.',
    },
  ],
  [{ scope: 'radius' }, { radiusKm: 'Informe um raio de pelo menos 0,5 km.' }],
  [{ effect: 'percent', value: 101 }, { value: 'Informe um desconto entre 1% e 100%.' }],
  [{ effect: 'fixed_price', value: 0 }, {}],
  [
    { startsOn: '2026-02-02', endsOn: '2026-02-01' },
    { endsOn: 'A data final vem antes da inicial.' },
  ],
])('%j has these faults: %j', (values, faults) => {
  expect(checkRule(rule(values))).toEqual(faults);
});

test('what another scope has left behind unfinished goes', () => {
  const finished = range('74000000', '74999999');
  const left = rule({
    scope: 'states',
    states: ['GO'],
    cepRanges: [finished, range('', '')],
    radiusKm: 0.3,
  });
  // The finished range and the states survive. The blank range goes, and 0.3 km becomes null
  // because it is below the minimum of 0.5 km.
  expect(cleanRule(left)).toEqual({ ...left, cepRanges: [finished], radiusKm: null });
});
