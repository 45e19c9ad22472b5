/*
 * Checks when faults become visible: after a field was left, after a try to save, or after a
 * refusal by the server.
 */
import { expect, test } from 'vitest';
import { emptyProductForm } from '../../form/productForm.ts';
import { errorsToShow, untouched } from './errorsToShow.ts';

test('a field tells its faults once it was left, all of them after a try to save', () => {
  const form = emptyProductForm({ priceCents: 10_00 });
  // These values have two faults: the name is empty, and the promotion of R$ 20,00 is above the
  // price of R$ 10,00.
  const values = { ...form, promoPriceCents: 20_00 };
  const seen = (history: Partial<typeof untouched>) =>
    Object.keys(errorsToShow(values, { ...untouched, ...history }));

  expect(seen({})).toEqual([]);
  expect(seen({ left: new Set(['name']) })).toEqual(['name']);
  expect(seen({ wasSubmitted: true })).toEqual(['name', 'promoPriceCents']);
  expect(seen({ refused: { 'options.0.name': 'Repetido' } })).toEqual(['options.0.name']);
});
