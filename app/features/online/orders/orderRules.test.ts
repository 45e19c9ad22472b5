/*
 * Checks that payment methods come out in a fixed order and that the delivery summary names the
 * methods that are on.
 */
import { type PaymentMethodType, parseDeliverySettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { deliverySummary, withMethod } from './orderRules.ts';

test('ways to pay keep their order, whichever was ticked first', () => {
  let chosen: readonly PaymentMethodType[] = [];
  // The last step adds 'cash' to ['pix', 'other']. `withMethod` filters the full list of methods
  // instead of appending, so 'cash' comes first.
  for (const method of ['pix', 'other', 'cash'] as const) chosen = withMethod(chosen, method, true);
  expect(chosen).toEqual(['cash', 'pix', 'other']);
  expect(withMethod(chosen, 'pix', false)).toEqual(['cash', 'other']);
});

test('the ways of delivery that are on are named', () => {
  // Builds complete settings from three switches, in the order pickup, local delivery, shipping.
  const summaryWith = (pickup: boolean, localDelivery: boolean, shipping: boolean) =>
    deliverySummary(
      parseDeliverySettings({
        pickup: { enabled: pickup },
        localDelivery: { enabled: localDelivery },
        shipping: { enabled: shipping },
      }),
    );
  expect(summaryWith(true, false, true)).toBe('Retirada na loja · Envio');
  expect(summaryWith(false, false, false)).toBe('Nenhuma forma de entrega ativa');
});
