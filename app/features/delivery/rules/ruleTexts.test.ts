/*
 * Checks the wording of the one-line summary and the status label of a rule. Cases set only the
 * fields that matter to them and take the rest from emptyRule.
 */
import type { ShippingRule } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { emptyRule } from './ruleTemplates.ts';
import { ruleStatus, ruleSummary } from './ruleTexts.ts';

const rule = (values: Partial<ShippingRule>): ShippingRule => ({ ...emptyRule, ...values });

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
  // Compares the whole line, so separators and left-out parts count too. A minimum order of 0 adds
  // no text, and six states show as five "e mais 1".
  expect(ruleSummary(rule(values))).toBe(text);
});

test('a rule says why it changes nothing today', () => {
  const status = (values: Partial<ShippingRule>) => ruleStatus(rule(values), '2026-02-10')?.label;
  // A period that starts and ends today is in effect, so both of its days count.
  expect(status({ startsOn: '2026-02-10', endsOn: '2026-02-10' })).toBeUndefined();
  expect(status({ startsOn: '2026-02-11' })).toBe('Começa em 11/02');
  expect(status({ endsOn: '2026-02-09' })).toBe('Encerrada');
  // The rule has also ended, but being paused is reported first.
  expect(status({ active: false, endsOn: '2026-02-09' })).toBe('Pausada');
});
