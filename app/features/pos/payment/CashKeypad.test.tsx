// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CashKeypad } from './CashKeypad.tsx';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function Till({ start }: { start: number }) {
  const [cents, setCents] = useState(start);
  return (
    <>
      <output>{cents}</output>
      <CashKeypad value={cents} onChange={setCents} />
    </>
  );
}

function openKeypad(start = 0) {
  render(<Till start={start} />);
  const eraser = screen.getByRole('button', { name: 'Apagar (segure para limpar)' });
  return {
    cents: () => Number(screen.getByRole('status').textContent),
    press(...keys: string[]) {
      for (const name of keys) fireEvent.click(screen.getByRole('button', { name }));
    },
    erase(heldMs = 50) {
      fireEvent.pointerDown(eraser);
      act(() => vi.advanceTimersByTime(heldMs));
      fireEvent.pointerUp(eraser);
      fireEvent.click(eraser);
    },
  };
}

test('amounts are typed from the last digit and end at the largest one', () => {
  const till = openKeypad();
  till.press('5', '00', '0');
  expect(till.cents()).toBe(50_00);
  till.press('00', '00', '00');
  expect(till.cents()).toBe(5_000_000_000);
  till.press('9');
  expect(till.cents()).toBe(9_999_999_999);
});

test('a short press on the eraser takes one digit, a long one everything', () => {
  const till = openKeypad(12_34);
  till.erase();
  expect(till.cents()).toBe(1_23);
  till.erase(600);
  expect(till.cents()).toBe(0);
  till.press('7');
  till.erase();
  till.erase();
  expect(till.cents()).toBe(0);
});
