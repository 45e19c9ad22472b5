import { expect, test } from 'vitest';
import { greetingFor, longToday } from './greeting.ts';

test.each([
  ['07:59', 'Boa noite'],
  ['08:00', 'Bom dia'],
  ['15:00', 'Boa tarde'],
  ['21:00', 'Boa noite'],
  ['03:00', 'Boa noite'],
])('at %s in London, São Paulo hears "%s"', (time, greeting) => {
  const now = Date.parse(`2025-03-04T${time}:00Z`);
  expect(greetingFor('America/Sao_Paulo', now)).toBe(greeting);
});

test('the day is the one of the store', () => {
  const now = Date.parse('2025-03-05T01:00:00Z');
  expect(longToday('America/Sao_Paulo', now)).toBe('Terça-feira, 4 de março');
});
