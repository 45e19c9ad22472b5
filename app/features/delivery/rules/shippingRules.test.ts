/*
 * Covers the rule helpers exported by one module: checking, tidying, describing and the templates.
 * The tables list partial rules next to the expected result, and a shared helper fills in the
 * remaining fields. Dates are fixed strings and today is passed in, so the results don't depend on
 * the day of the run.
 */
import type { ShippingRule } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  checkRule,
  emptyRule,
  ruleStatus,
  ruleSummary,
  ruleTemplates,
  soundRule,
} from './shippingRules.ts';

/**
 * The name is set here because a rule with a blank one has a fault of its own, which would show up
 * in every case. Values come last, so a case can still override it.
 */
const rule = (values: Partial<ShippingRule>): ShippingRule => ({
  ...emptyRule,
  name: 'Regra',
  ...values,
});
const range = (from: string, to: string) => ({ from, to });

// Several cases sit on a limit: a range from a CEP to itself is valid, 101% is just too much, and
// a fixed price of 0 is allowed. Faults of single ranges are filed under their index, such as
// "cepRanges.1".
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
  // Compares the whole record, so an unexpected extra fault fails the case as well.
  expect(checkRule(rule(values))).toEqual(faults);
});

test('what another scope has left behind unfinished goes', () => {
  const finished = range('74000000', '74999999');
  // The scope is states, so neither the ranges nor the radius is in use. They are tidied all the
  // same.
  const left = rule({
    scope: 'states',
    states: ['GO'],
    cepRanges: [finished, range('', '')],
    radiusKm: 0.3,
  });
  // Spreading the input into the expected value also checks that no other field changes.
  expect(soundRule(left)).toEqual({ ...left, cepRanges: [finished], radiusKm: null });
});

test.each<[Partial<ShippingRule>, string]>([
  [{}, 'Todo o Brasil · todas as entregas · frete grátis'],
  [{ scope: 'states', states: ['GO'] }, 'Goiás · todas as entregas · frete grátis'],
  [
    { scope: 'states', states: ['AC', 'AL', 'AM', 'AP', 'BA', 'CE'], minOrderCents: 0 },
    'AC, AL, AM, AP, BA e mais 1 · todas as entregas · frete grátis',
  ],
  [
    { scope: 'radius', radiusKm: 5, appliesTo: 'local', effect: 'fixed_price', value: 5_00 },
    'Até 5 km da loja · só entrega própria · entrega por R$ 5',
  ],
  [
    { effect: 'percent', value: 20, startsOn: '2026-02-10', endsOn: '2026-02-16' },
    'Todo o Brasil · todas as entregas · 20% de desconto · de 10/02 a 16/02',
  ],
])('%j reads "%s"', (values, text) => {
  // The fixed price of 500 cents reads "R$ 5", and a rule for local delivery says "entrega" where
  // others say "frete".
  expect(ruleSummary(rule(values))).toBe(text);
});

test('a rule says why it changes nothing today', () => {
  // Today is 10 February in all four checks. Optional chaining turns the missing status of a rule
  // in effect into undefined.
  const status = (values: Partial<ShippingRule>) => ruleStatus(rule(values), '2026-02-10')?.label;
  expect(status({ startsOn: '2026-02-10', endsOn: '2026-02-10' })).toBeUndefined();
  expect(status({ startsOn: '2026-02-11' })).toBe('Começa em 11/02');
  // The last day was yesterday, so the rule is over.
  expect(status({ endsOn: '2026-02-09' })).toBe('Encerrada');
  expect(status({ active: false, endsOn: '2026-02-09' })).toBe('Pausada');
});

test('templates know where the store is', () => {
  const [city, state] = ruleTemplates({ city: 'Goiânia', state: 'GO' });
  expect(city?.description).toBe('Acima de um valor, para clientes de Goiânia/GO.');
  expect(state?.rule.states).toEqual(['GO']);
  // A store without city and state still gets the template, just with no city filled in.
  expect(ruleTemplates({ city: null, state: null })[0]?.rule.cities).toEqual([]);
});
