/*
 * Checks that the templates use the store's city and state, and that the city template lists no
 * cities without them.
 */
import { expect, test } from 'vitest';
import { ruleTemplates } from './ruleTemplates.ts';

test('templates know where the store is', () => {
  const [city, state] = ruleTemplates({ city: 'Goiânia', state: 'GO' });
  expect(city?.description).toBe('Acima de um valor, para clientes de Goiânia/GO.');
  expect(state?.rule.states).toEqual(['GO']);
  expect(ruleTemplates({ city: null, state: null })[0]?.rule.cities).toEqual([]);
});
