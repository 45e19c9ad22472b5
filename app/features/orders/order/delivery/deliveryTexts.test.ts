/*
 * Pins the exact Portuguese texts built for addresses, freight and tracking messages. The address
 * and quote below have gaps on purpose, so that the tests show how missing values disappear
 * without leaving stray separators or empty rows.
 */
import type { ShippingQuote } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder } from '../../shared/testing.ts';
import {
  additionalDeliveryNotes,
  addressLines,
  deliveryMethodLabel,
  freightBreakdownRows,
  mapSearchLink,
  trackingMessage,
  weightText,
} from './deliveryTexts.ts';

/**
 * The reference is a single space, which must count as missing.
 */
const address = {
  street: 'Rua das Paineiras',
  number: '120',
  complement: 'galpão 2',
  district: 'Vila Jardim',
  city: 'Campinas',
  state: 'SP',
  zipCode: '13000000',
  reference: ' ',
};

/**
 * The amounts agree with each other: 10,00 from the table less 2,00 from the rule gives the 8,00
 * charged.
 */
const quote: ShippingQuote = {
  optionId: 'local',
  label: 'Entrega',
  chargedCents: 8_00,
  originalPriceCents: 10_00,
  ruleDiscountCents: 2_00,
  rule: { name: 'Centro', discountCents: 2_00 },
  couponFreeShipping: false,
  couponShippingDiscountCents: null,
  toAgree: false,
  etaDays: { min: 1, max: 1 },
  destination: { city: 'Campinas', state: null, zipCode: '13000000', precision: 'street' },
  breakdown: {
    method: 'distance',
    distanceKm: 3.4,
    roadKm: null,
    billedWeightG: null,
    tableCents: 10_00,
    notes: [],
  },
};

test('an address leaves out what is not known', () => {
  expect(addressLines(address)).toEqual([
    'Rua das Paineiras, 120, galpão 2',
    'Vila Jardim, Campinas/SP',
    'CEP 13000-000',
  ]);
  expect(addressLines(null)).toEqual([]);
  // The complement "galpão 2" is in the envelope lines but not in the search. Decoding first keeps
  // the expected text readable.
  expect(decodeURIComponent(mapSearchLink(address) ?? '')).toMatch(
    /query=Rua das Paineiras, 120, Vila Jardim, Campinas - SP, 13000-000$/,
  );
  // A complement alone isn't enough to search for, so there is no link.
  expect(mapSearchLink({ complement: 'Fundos' })).toBeUndefined();
});

test('the freight is explained line by line', () => {
  // The null weight and the unused coupon produce no row. Equal minimum and maximum days give "1
  // dia útil" instead of a range, and the null state leaves no slash after the city.
  expect(freightBreakdownRows(quote).map(({ label, value }) => `${label}: ${value}`)).toEqual([
    'Forma de cálculo: Entrega própria cobrada por distância',
    'Distância: 3,4 km em linha reta',
    'Valor calculado: R$ 10,00',
    'Regra: Centro: −R$ 2,00',
    'Valor cobrado: R$ 8,00',
    'Prazo: 1 dia útil',
    'Destino: Campinas, CEP 13000000',
    'Localização do destino: Pela rua',
  ]);
  expect([800, 1_250].map(weightText)).toEqual(['800 g', '1,25 kg']);
});

test('notes are not repeated, and only the post office has a tracking site', () => {
  // The notes differ from the method label only in capitals, so they count as a repetition.
  const order = anOrder({
    deliveryType: 'delivery',
    deliveryNotes: 'ENTREGA própria (motoboy)',
    trackingCode: 'AA1',
  });
  expect(deliveryMethodLabel(order)).toBe('Entrega própria (motoboy)');
  expect(additionalDeliveryNotes(order)).toBeNull();
  expect(additionalDeliveryNotes({ ...order, deliveryNotes: 'Deixar na portaria' })).toBe(
    'Deixar na portaria',
  );

  // Varies only the carrier, since the preposition and the link to the postal site depend on it.
  const textFor = (carrier: string) =>
    trackingMessage(
      { ...order, carrier },
      { storeName: 'Compasso', correiosUrl: 'https://r.example' },
    );
  expect(textFor('Jadlog')).toMatch(
    /^Olá, Ana! Seu pedido #0012 da loja Compasso foi enviado por Jadlog\.\n/,
  );
  expect(textFor('Jadlog')).not.toContain('Correios');
  // These cases cover a plural name, a singular one and an article typed by the user, which merges
  // into "pela".
  expect(textFor('Correios')).toContain('foi enviado pelos Correios.');
  expect(textFor('correio')).toContain('foi enviado pelo correio.');
  expect(textFor('a Bia')).toContain('foi enviado pela Bia.');
  expect(textFor('Correios')).toContain('Rastreie no site dos Correios: https://r.example');
});
