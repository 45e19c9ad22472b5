import { expect, test } from 'vitest';
import { retryWaitSeconds } from './refreshWait.ts';

test.each([
  ['Tente de novo em 37 s.', 37],
  ['Tente de novo em 45s', 45],
  ['Espere 3 minutos.', 180],
  ['Espere 30 segundos.', undefined],
])('"%s" asks for %s seconds', (message, seconds) => {
  expect(retryWaitSeconds(message)).toBe(seconds);
});
