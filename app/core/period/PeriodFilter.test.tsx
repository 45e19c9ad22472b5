// @vitest-environment happy-dom

import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { PeriodValue } from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PeriodFilter } from './PeriodFilter.tsx';

beforeEach(() => {
  // In São Paulo, this is still 4 March.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-05T01:30:00Z') });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

async function opened(value: PeriodValue) {
  const onChange = vi.fn<(value: PeriodValue) => void>();
  render(<PeriodFilter value={value} onChange={onChange} tz="America/Sao_Paulo" />);
  await userEvent.click(screen.getByRole('button'));
  return onChange;
}

const setDay = (label: string, day: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value: day } });

const applyButton = () => screen.getByRole('button', { name: 'Aplicar período' });

test('a ready-made period is chosen from its days', async () => {
  const onChange = await opened({ preset: '7d' });
  expect(screen.getByRole('radio', { checked: true }).textContent).toBe(
    'Últimos 7 dias 27/02 – 04/03',
  );
  await userEvent.keyboard('{ArrowUp}');
  expect(onChange).not.toHaveBeenCalled();
  await userEvent.click(screen.getByRole('radio', { name: 'Hoje 04/03/2024' }));
  expect(onChange.mock.calls).toEqual([[{ preset: 'today' }]]);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('the days of the current period are where a custom one starts', async () => {
  const onChange = await opened({ preset: 'last_month' });
  setDay('Até', '2024-02-10');
  await userEvent.click(applyButton());
  expect(onChange).toHaveBeenCalledWith({ preset: 'custom', from: '2024-02-01', to: '2024-02-10' });
});

test.each([
  { range: 'one day', from: '2024-03-01', to: '2024-03-01' },
  { range: '1,830 days', from: '2019-01-01', to: '2024-01-04' },
  {
    range: '1,831 days',
    from: '2019-01-01',
    to: '2024-01-05',
    refusal: 'Escolha no máximo 5\u00a0anos',
  },
  {
    range: 'days the wrong way round',
    from: '2024-03-02',
    to: '2024-03-01',
    refusal: 'A data inicial deve ser antes da final',
  },
  {
    range: 'days until a later one than today',
    from: '2024-03-01',
    to: '2024-03-31',
    ends: '2024-03-04',
  },
])('a custom period of $range', async ({ from, to, refusal, ends = to }) => {
  const onChange = await opened({ preset: '30d' });
  setDay('De', from);
  setDay('Até', to);
  expect(screen.queryByRole('alert')?.textContent).toBe(refusal);
  await userEvent.click(applyButton());
  expect(onChange.mock.calls).toEqual(refusal ? [] : [[{ preset: 'custom', from, to: ends }]]);
});

test('a day that is not complete yet is no mistake, but cannot be applied', async () => {
  await opened({ preset: 'custom', from: '2024-03-01', to: '2024-03-02' });
  expect(screen.getByRole('img', { name: 'selecionado' })).toBeDefined();
  setDay('De', '');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(applyButton().matches('[aria-disabled=true]')).toBe(true);
});
