import { expect, test } from 'vitest';
import { entryOf } from './entryOf.ts';

test('a table answers only to the words that it lists', () => {
  const tabs = { produtos: 'matriz' };
  const asked = ['produtos', 'constructor', 'toString', '', null];
  expect(asked.map((word) => entryOf(tabs, word))).toEqual(['matriz', ...Array(4).fill(undefined)]);
});
