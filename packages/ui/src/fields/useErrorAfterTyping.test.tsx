// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MoneyField, SelectField } from './labelledInputs.tsx';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function Cash() {
  const [cents, setCents] = useState(0);
  const isShort = cents > 0 && cents < 45_90;
  return (
    <MoneyField label="Recebido" error={isShort && 'Falta'} value={cents} onChange={setCents} />
  );
}

const fault = () => screen.queryByRole('alert')?.textContent;
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

function type(...amounts: string[]) {
  for (const value of amounts) {
    fireEvent.input(screen.getByRole('textbox'), { target: { value } });
    expect(fault()).toBeUndefined();
    wait(400);
  }
}

test('what is wrong with an amount is told after its last digit', () => {
  render(<Cash />);
  type('0,05', '0,50', '5,00', '50,00');
  wait(2_000);
  expect(fault()).toBeUndefined();

  type('0,04', '0,40');
  wait(2_000);
  expect(fault()).toBe('Falta');
  // The message stays while the amount is being corrected.
  fireEvent.input(screen.getByRole('textbox'), { target: { value: '4,00' } });
  expect(fault()).toBe('Falta');
  fireEvent.input(screen.getByRole('textbox'), { target: { value: '50,00' } });
  expect(fault()).toBeUndefined();
});

test.each([
  ['leaves the field', (field: Element) => fireEvent.focusOut(field)],
  ['presses Enter', (field: Element) => fireEvent.keyDown(field, { key: 'Enter' })],
])('who %s is told at once', (_how, goOn) => {
  render(<Cash />);
  type('0,40');
  act(() => void goOn(screen.getByRole('textbox')));
  expect(fault()).toBe('Falta');
});

test('no message moves a button between its press and its click', () => {
  render(<Cash />);
  type('0,40');
  act(() => {
    fireEvent.mouseDown(document.body);
    fireEvent.focusOut(screen.getByRole('textbox'));
  });
  expect(fault()).toBeUndefined();
  act(() => void fireEvent.click(document.body));
  expect(fault()).toBe('Falta');
});

test('a field whose own fault is over does not say that it was empty', () => {
  const field = (error?: string) => (
    <SelectField required label="Conta" placeholder="Escolha" error={error} defaultValue="">
      <option>Caixa</option>
    </SelectField>
  );
  const { rerender } = render(field());
  fireEvent(screen.getByRole('combobox'), new Event('invalid'));
  expect(fault()).toBe('Escolha uma opção.');
  rerender(field('Escolha a conta'));
  rerender(field());
  expect(fault()).toBeUndefined();
});
