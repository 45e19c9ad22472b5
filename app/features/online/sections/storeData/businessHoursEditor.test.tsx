// @vitest-environment happy-dom

import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { BusinessHoursInterval } from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { DEFAULT_BUSINESS_HOURS } from '../../shared/businessHours.ts';
import { BusinessHoursEditor } from './BusinessHoursEditor.tsx';

// Removes the rendered editor. Otherwise, the queries on `screen` in the next test would find its
// fields too.
afterEach(cleanup);

const monday = (open: string, close: string) => ({ weekday: 1, open, close });

/**
 * Plays the parent: it stores the hours it is told of and renders the editor again with them. The
 * result is one object that gets updated, so tests must read `shown.hours` afresh after each
 * event.
 */
function open(start: readonly BusinessHoursInterval[]) {
  const shown = { hours: [...start] };
  const editor = () => <BusinessHoursEditor value={shown.hours} onChange={change} />;
  const page = render(editor());
  function change(hours: BusinessHoursInterval[]) {
    shown.hours = hours;
    page.rerender(editor());
  }
  return shown;
}

const times = (label: string) =>
  screen.getAllByLabelText<HTMLInputElement>(label).map(({ value }) => value);

test('an hour can be typed digit by digit, wherever it sorts meanwhile', () => {
  const shown = open([monday('09:00', '12:00'), monday('14:00', '18:00')]);
  const afternoon = screen.getAllByLabelText('Segunda: abre às')[1] as HTMLElement;
  afternoon.focus();
  // 01:00 sorts before the morning's 09:00, and the empty value must be ignored. The element was
  // looked up once, so the last change reaches the right interval only if its row hasn't moved.
  for (const value of ['01:00', '', '13:00']) fireEvent.change(afternoon, { target: { value } });
  expect(shown.hours).toEqual([monday('09:00', '12:00'), monday('13:00', '18:00')]);

  fireEvent.change(afternoon, { target: { value: '08:00' } });
  expect(shown.hours).toEqual([monday('08:00', '18:00'), monday('09:00', '12:00')]);
  // The parent already has the sorted list while the screen keeps the typed order, until the blur
  // below.
  expect(times('Segunda: abre às')).toEqual(['09:00', '08:00']);
  fireEvent.blur(afternoon);
  expect(times('Segunda: abre às')).toEqual(['08:00', '09:00']);
});

test('the first open day is the model of the others', () => {
  const shown = open(DEFAULT_BUSINESS_HOURS);
  fireEvent.click(screen.getByText('Copiar segunda para os outros dias'));
  expect(shown.hours.at(-1)).toEqual({ weekday: 6, open: '09:00', close: '18:00' });
  // `getByText` fails on more than one match, so this also proves that Sunday alone is still
  // closed.
  expect(screen.getByText('Fechado')).toBeTruthy();

  // Monday now has two intervals, so Sunday must open with both of them, not just the first.
  fireEvent.click(screen.getAllByText('Intervalo')[0] as HTMLElement);
  fireEvent.click(screen.getByLabelText('Aberto Domingo'));
  expect(shown.hours.slice(0, 2)).toEqual([
    { weekday: 0, open: '09:00', close: '18:00' },
    { weekday: 0, open: '14:00', close: '18:00' },
  ]);

  // All seven days are open by now, so each click closes one.
  for (const day of screen.getAllByRole('switch')) fireEvent.click(day);
  expect(shown.hours).toEqual([]);
});
