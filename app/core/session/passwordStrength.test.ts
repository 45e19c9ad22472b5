import { expect, test } from 'vitest';
import { passwordLevel, passwordLevels } from './passwordStrength.ts';

test.each([
  ['abc', 'Muito curta'],
  ['abcdefgh', 'Fraca'],
  ['abcdefghijk', 'Fraca'],
  ['abcdefghijkl', 'Boa'],
  ['abcdefg1', 'Boa'],
  ['Abcdefg1', 'Boa'],
  ['Abcdefg1!', 'Forte'],
  ['Abcdefghijk1 ', 'Forte'],
])('"%s" is %s', (password, name) => {
  expect(passwordLevels[passwordLevel(password)]).toBe(name);
});
