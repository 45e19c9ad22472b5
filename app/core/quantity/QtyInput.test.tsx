// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentProps, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { QtyInput } from './QtyInput.tsx';

afterEach(() => {
  vi.useRealTimers();
  cleanup();
});

interface StockProps extends Partial<ComponentProps<typeof QtyInput>> {
  initial: number;
  onReport?: (quantity: number) => void;
}

/** Holds the quantity of an input, and limits the quantity to 99. */
function Stock({ initial, onReport, ...props }: StockProps) {
  const [value, setValue] = useState(initial);
  const onChange = (quantity: number) => {
    onReport?.(quantity);
    setValue(Math.min(99, quantity));
  };
  return <QtyInput {...props} value={value} onChange={onChange} />;
}

const field = () => screen.getByRole<HTMLInputElement>('textbox');

test.each([
  { what: 'whole', start: 0, typed: '92,4', while: ['92,4', 92], left: ['92', 92] },
  {
    what: 'fractional',
    start: 0,
    props: { fractional: true },
    typed: '1,250',
    while: ['1,250', 1.25],
    left: ['1,25', 1.25],
  },
  { what: 'below the least', start: 5, typed: '-2', while: ['-2', undefined], left: ['0', 0] },
  {
    what: 'left empty',
    start: 5,
    props: { min: 1 },
    typed: '{Backspace}',
    while: ['', undefined],
    left: ['1', 1],
  },
  {
    what: 'more than the form takes',
    start: 99,
    typed: '990',
    while: ['990', 990],
    left: ['99', 990],
  },
])('a quantity typed $what', async ({ start, props, typed, ...expected }) => {
  const reported = vi.fn<(quantity: number) => void>();
  render(<Stock initial={start} onReport={reported} {...props} />);
  await userEvent.click(field());
  await userEvent.keyboard(typed);
  expect([field().value, reported.mock.lastCall?.[0]]).toEqual(expected.while);
  await userEvent.tab();
  expect([field().value, reported.mock.lastCall?.[0]]).toEqual(expected.left);
});

test('what is typed replaces the old quantity, however often the field is pressed before', async () => {
  render(<Stock initial={1} autoFocus />);
  const press = { target: field(), offset: 1, keys: '[MouseLeft]' };
  await userEvent.pointer(press);
  await userEvent.pointer(press);
  await userEvent.keyboard('10');
  expect(field().value).toBe('10');

  await userEvent.pointer(press);
  await userEvent.keyboard('{Backspace}');
  expect(field().value).toBe('0');
});

test('passing through a field changes nothing, also where its value is finer than the field takes', async () => {
  const reported = vi.fn();
  render(<Stock initial={3.2} onReport={reported} />);
  await userEvent.click(field());
  await userEvent.tab();
  expect(field().value).toBe('3,2');
  expect(reported).not.toHaveBeenCalled();
});

test('a barcode is no quantity: the field gets back what it held', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  render(<Stock initial={7} />);
  await userEvent.click(field());
  vi.advanceTimersByTime(60);
  await userEvent.setup({ delay: null }).keyboard('78912{Enter}');
  expect(field().value).toBe('7');
});

test('steps stay exact and end at the least', async () => {
  render(<Stock initial={0.7} fractional min={0.5} />);
  const step = (name: string) => userEvent.click(screen.getByRole('button', { name }));
  await step('Aumentar');
  expect(field().value).toBe('1,7');
  await step('Diminuir');
  await step('Diminuir');
  expect(field().value).toBe('0,5');
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Diminuir' }).disabled).toBe(true);
});
