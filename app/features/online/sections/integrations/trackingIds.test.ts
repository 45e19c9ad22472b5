/*
 * Tests the two stages an id passes through: cleaning what was typed, then checking what is left.
 */
import { expect, test } from 'vitest';
import { checkTrackingIds, trackingIdIn } from './trackingIds.ts';

test('ids are taken out of what is pasted', () => {
  expect(trackingIdIn.metaPixelId(' 1234 5678-9012 345 ')).toBe('123456789012345');
  // The hyphen stays because it is part of the id.
  expect(trackingIdIn.gaMeasurementId(' g-ab12 cd34ef')).toBe('G-AB12CD34EF');
});

// Five digits and "G-" with four characters just pass, and one fewer fails. Empty ids pass, so a
// store can go without them.
test.each([
  { metaPixelId: '', gaMeasurementId: '', faults: [] },
  { metaPixelId: '12345', gaMeasurementId: 'G-AB12', faults: [] },
  { metaPixelId: '1234', gaMeasurementId: 'G-AB1', faults: ['metaPixelId', 'gaMeasurementId'] },
  { metaPixelId: '', gaMeasurementId: 'UA-12345', faults: ['gaMeasurementId'] },
])('%# ids that can be sent', ({ faults, ...ids }) => {
  expect(Object.keys(checkTrackingIds(ids))).toEqual(faults);
});
