// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { ThemeSwitch } from './ThemeSwitch.tsx';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

test('on a dark device that decides, one form says "Automático" and the other turns to light', async () => {
  const dark = matchMedia('(min-width: 1px)');
  vi.spyOn(window, 'matchMedia').mockReturnValue(dark);
  render(
    <>
      <ThemeSwitch />
      <ThemeSwitch variant="icon" />
    </>,
  );
  expect(await screen.findByRole('radio', { name: 'Automático', checked: true })).toBeDefined();

  await userEvent.click(screen.getByRole('button', { name: 'Usar tema claro' }));
  expect(screen.getByRole('radio', { name: 'Claro', checked: true })).toBeDefined();
  expect(screen.getByRole('button', { name: 'Usar tema escuro' })).toBeDefined();
  expect(localStorage.getItem('torvi:theme')).toBe('"light"');
});
