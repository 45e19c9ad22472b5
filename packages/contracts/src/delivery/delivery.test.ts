import { expect, test } from 'vitest';
import { parseDeliverySettings, type ShippingRule } from '../company/deliverySettings.ts';
import { quoteDistanceDelivery } from './distance.ts';
import { shippingRuleBadge } from './shippingRuleTexts.ts';

const pricing = parseDeliverySettings({}).localDelivery.distance;

test.each([
  { km: 3.3, price: 8_00, note: 'Total R$ 7,95 arredondado para R$ 8,00.' },
  { km: 5.04, price: 10_50, note: '3 km a mais × R$ 1,50 por km = R$ 4,50.' },
  { km: 2.04, price: 6_00, note: 'Sem km adicional.' },
  { km: -1, price: 6_00, note: 'Sem km adicional.' },
  { km: 15.04, price: 25_50, note: '13 km a mais × R$ 1,50 por km = R$ 19,50.' },
])('$km km cost $price cents', ({ km, price, note }) => {
  const quote = quoteDistanceDelivery(km, pricing);
  expect(quote.priceCents).toBe(price);
  expect(quote.notes.at(-1)).toBe(note);
});

test('beyond its radius the store does not deliver', () => {
  expect(quoteDistanceDelivery(15.05, pricing)).toMatchObject({
    available: false,
    priceCents: null,
    reason: 'Fora do raio de entrega (15,1 km, máximo 15 km)',
  });
});

const everyone: ShippingRule = {
  id: 'r1',
  name: 'Regra',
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
const near = { scope: 'radius', radiusKm: 5, appliesTo: 'local' } as const;
const halfOff = { scope: 'states', effect: 'percent', value: 50, appliesTo: 'shipping' } as const;
const inGoias = ['Goiânia', 'Anápolis', 'Trindade'].map((city) => ({ city, state: 'GO' }));

test.each<[Partial<ShippingRule>, string]>([
  [{}, 'Frete grátis'],
  [near, 'Entrega grátis até 5 km da loja'],
  [{ ...near, effect: 'fixed_price', value: 9_90 }, 'Entrega até 5 km por R$ 9,90'],
  [
    { ...halfOff, states: ['SP', 'RJ'] },
    '50% de desconto no frete para São Paulo e Rio de Janeiro',
  ],
  [{ ...halfOff, states: ['SP', 'RJ', 'MG'] }, '50% de desconto no frete para SP, RJ e MG'],
  [
    { ...halfOff, states: ['SP', 'RJ', 'MG', 'ES'] },
    '50% de desconto no frete para SP, RJ, MG e outros estados',
  ],
  [
    { scope: 'cities', cities: inGoias, effect: 'fixed', value: 10_00, minOrderCents: 150_00 },
    'R$ 10 de desconto no frete em Goiânia e mais 2 cidades acima de R$ 150',
  ],
  [{ effect: 'percent', value: 120 }, '100% de desconto no frete'],
  [{ badge: '  ' }, 'Frete grátis'],
  [{ badge: 'Semana do frete' }, 'Semana do frete'],
])('the badge of %j is "%s"', (change, badge) => {
  expect(shippingRuleBadge({ ...everyone, ...change })).toBe(badge);
});
