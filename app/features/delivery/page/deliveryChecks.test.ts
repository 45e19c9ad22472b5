import { type DeliverySettings, parseDeliverySettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { checkDelivery, cleanDelivery } from './deliveryChecks.ts';

const settings = (changes: object): DeliverySettings => {
  const { localDelivery, shipping, ...rest } = parseDeliverySettings({});
  const given = changes as { own?: object; distance?: object; post?: object; calculated?: object };
  return {
    ...rest,
    localDelivery: {
      ...localDelivery,
      enabled: true,
      ...given.own,
      distance: { ...localDelivery.distance, ...given.distance },
    },
    shipping: {
      ...shipping,
      enabled: true,
      ...given.post,
      calculated: { ...shipping.calculated, ...given.calculated },
    },
  };
};
const byPost = { post: { feeMode: 'calculated' } };

test.each<[object, string[]]>([
  [{}, []],
  [{ own: { feeMode: 'zones' } }, ['localDelivery.zones']],
  [{ distance: { maxKm: 0.4, roadFactor: 3 } }, ['localDelivery.distance.maxKm']],
  [{ own: { enabled: false }, distance: { maxKm: 0 } }, []],
  [
    { own: { feeMode: 'distance' }, distance: { includedKm: 101, roadFactor: 0 } },
    ['localDelivery.distance.includedKm', 'localDelivery.distance.roadFactor'],
  ],
  [{ post: { label: ' ' } }, ['shipping.label']],
  [{ post: { feeMode: 'calculated', label: ' ' } }, []],
  [
    { ...byPost, calculated: { services: [], adjustPercent: -91, extraDays: 31 } },
    [
      'shipping.calculated.services',
      'shipping.calculated.adjustPercent',
      'shipping.calculated.extraDays',
    ],
  ],
])('%j has faults in %j', (changes, paths) => {
  expect(Object.keys(checkDelivery(settings(changes)))).toEqual(paths);
});

test('what is switched off is sent as it was saved', () => {
  const saved = settings({ distance: { maxKm: 20 } });
  const draft = settings({
    own: { enabled: false },
    distance: { maxKm: 0 },
    calculated: { services: [] },
  });
  const sent = cleanDelivery(draft, saved);
  expect(sent.localDelivery.distance.maxKm).toBe(20);
  expect(sent.shipping.calculated.services).toEqual(['pac', 'sedex']);
});
