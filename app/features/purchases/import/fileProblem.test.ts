/*
 * Checks the limits of `fileProblem`: a matching name or type is enough, upper case counts, and
 * 2_097_152 bytes pass while one more fails.
 */
import { expect, test } from 'vitest';
import { fileProblem } from './fileProblem.ts';

test.each([
  [{ name: 'NOTA.XML', type: '', size: 2_097_152 }, null],
  [{ name: 'nota', type: 'application/xml', size: 1 }, null],
  [{ name: 'danfe.pdf', type: 'application/pdf', size: 1 }, /termina em \.xml/],
  [{ name: 'nota.xml', type: 'text/xml', size: 2_097_153 }, /passa de 2 MB/],
])('%o', (file, problem) => {
  if (problem) expect(fileProblem(file)).toMatch(problem);
  else expect(fileProblem(file)).toBeNull();
});
