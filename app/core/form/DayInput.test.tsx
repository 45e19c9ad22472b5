// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { DayInput } from './DayInput.tsx';

function Day() {
  const [day, setDay] = useState('2026-12-20');
  return <DayInput aria-label="Pago em" value={day} onChange={setDay} />;
}

test('a year of two digits is one of this century once the day is typed', () => {
  render(<Day />);
  const input = screen.getByLabelText<HTMLInputElement>('Pago em');
  fireEvent.change(input, { target: { value: '0026-12-22' } });
  expect(input.value).toBe('0026-12-22');
  // Firefox clears a half-typed date when this attribute changes.
  expect(input.hasAttribute('value')).toBe(false);
  fireEvent.blur(input);
  expect(input.value).toBe('2026-12-22');
});
