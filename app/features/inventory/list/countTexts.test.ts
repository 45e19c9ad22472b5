/*
 * Checks that a count's scope shows category names, or a number when no id matches a category.
 */
import { expect, test } from 'vitest';
import { scopeText } from './countTexts.ts';

test.each([
  ['tops', 'Tops'],
  ['gone', '1 categoria'],
])('a count of the category %s covers "%s"', (id, text) => {
  const scope = { type: 'categories' as const, categoryIds: [id], productIds: [] };
  expect(scopeText(scope, [{ id: 'tops', name: 'TOPS' }])).toBe(text);
});
