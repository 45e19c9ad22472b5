// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { CountQtyStepper } from './CountQtyStepper.tsx';

// Unmounts the stepper after each case. A field left over from the case before would make
// `getByRole('textbox')` find two.
afterEach(cleanup);

/**
 * Feeds each reported quantity back as `value` and prints it in the `output`, whose implicit role
 * is `status`.
 */
function Line({ unit, balance }: { unit: string; balance: number }) {
  const [value, setValue] = useState<number | null>(null);
  const line = { lineId: 'line', label: 'Contado', unit, balance };
  return (
    <>
      <CountQtyStepper {...line} value={value} onChange={setValue} onStep={() => {}} />
      <output>{value}</output>
    </>
  );
}

// The same "1.250" kg is read as 1.25 beside a stock of 3, but as 1250 beside a stock of 1250.
test.each([
  { typed: '2.500', unit: 'g', balance: 2500, counted: 2500 },
  { typed: '2.500', unit: 'un', balance: 0, counted: 2500 },
  { typed: '1.250', unit: 'kg', balance: 3, counted: 1.25 },
  { typed: '1.250', unit: 'kg', balance: 1250, counted: 1250 },
  { typed: '1.250,5', unit: 'kg', balance: 1250.5, counted: 1250.5 },
])('$typed $unit beside a balance of $balance', async ({ typed, unit, balance, counted }) => {
  render(<Line unit={unit} balance={balance} />);
  await userEvent.type(screen.getByRole('textbox'), typed);
  expect(screen.getByRole('status').textContent).toBe(String(counted));
});
