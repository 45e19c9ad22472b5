/*
 * Pins down how simulationRequest turns the form into a request: which fields are sent for the
 * chosen contents, and when the value of the goods is left out.
 */
import { parseDeliverySettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { emptySimulation, simulationRequest } from './simulatorForm.ts';

const settings = parseDeliverySettings({ localDelivery: { enabled: true, feeMode: 'zones' } });
const product = { id: 'p1', name: 'Legging', thumbUrl: null, quantity: 2 };
/**
 * Holds a product although the contents are still the default ones, so the first test can show
 * that it isn't sent.
 */
const form = { ...emptySimulation, zipCode: '04101300', zoneId: 'centro', products: [product] };

test('only what belongs to the chosen contents is sent', () => {
  expect(simulationRequest(form, settings)).toEqual({
    zipCode: '04101-300',
    number: null,
    zoneId: 'centro',
    subtotalCents: 150_00,
  });
  expect(simulationRequest({ ...form, contents: 'package' }, settings)).toMatchObject({
    package: { weightGrams: 500, quantity: 1 },
  });
  // The form still names a zone, but these settings don't charge by zone, so it is dropped.
  expect(simulationRequest(form, parseDeliverySettings({})).zoneId).toBeNull();
});

test('without a value of its own, the products cost what they cost', () => {
  const ofProducts = { ...form, contents: 'products', goodsCents: null } as const;
  const asked = simulationRequest(ofProducts, settings);
  expect(asked.items).toEqual([{ productId: 'p1', quantity: 2 }]);
  expect(asked).not.toHaveProperty('subtotalCents');
  // A value of 0 counts as none, just like null.
  expect(simulationRequest({ ...ofProducts, goodsCents: 0 }, settings)).not.toHaveProperty(
    'subtotalCents',
  );
  expect(simulationRequest({ ...ofProducts, goodsCents: 9_00 }, settings).subtotalCents).toBe(9_00);
});
