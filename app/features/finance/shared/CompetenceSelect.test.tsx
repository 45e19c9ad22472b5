// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { CompetenceSelect } from './CompetenceSelect.tsx';

// Without it, the selects of earlier cases would stay in the document and `getByRole` would find
// more than one.
afterEach(cleanup);

// Around 2026-12 the options run from 2025-12 to 2027-03, so 2024-01 shows only because the
// component adds it.
test.each([
  ['the month of its own', '2026-11', 'Novembro de 2026'],
  ['a month far from the usual one', '2024-01', 'Janeiro de 2024'],
  ['no month of its own', '', 'Mês do vencimento'],
])('%s is the one that shows', (_, value, text) => {
  render(
    <CompetenceSelect
      value={value}
      onChange={() => {}}
      usual="2026-12"
      usualLabel="Mês do vencimento"
    />,
  );
  const select = screen.getByRole<HTMLSelectElement>('combobox');
  expect(select.selectedOptions[0]?.text).toBe(text);
});
