// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import entryPageScript from '../../../../public/static/theme-boot.js?raw';
import { ThemeSwitch } from './ThemeSwitch.tsx';
import { themeBootScript } from './themeBootScript.ts';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

test('on a dark device that decides, one form says "Automático" and the other turns to light', async () => {
  // This query matches the test window, so returning its result for every query makes the device
  // count as dark. It is a real query list, which `subscribe` needs for its `change` listener.
  const dark = matchMedia('(min-width: 1px)');
  vi.spyOn(window, 'matchMedia').mockReturnValue(dark);
  render(
    <>
      <ThemeSwitch />
      <ThemeSwitch variant="icon" />
    </>,
  );
  // Waits, because the segmented form is loaded separately from the icon form.
  expect(await screen.findByRole('radio', { name: 'Automático', checked: true })).toBeDefined();

  // The choice is still `system`, which resolves to dark here, so the toggle sets `light` and both
  // controls follow.
  await userEvent.click(screen.getByRole('button', { name: 'Usar tema claro' }));
  expect(screen.getByRole('radio', { name: 'Claro', checked: true })).toBeDefined();
  expect(screen.getByRole('button', { name: 'Usar tema escuro' })).toBeDefined();
  // The choice is saved as JSON, hence the inner quotes.
  expect(localStorage.getItem('torvi:theme')).toBe('"light"');
});

test('the entry page applies what was saved before anything is drawn', () => {
  // The page loads its own copy of the script, which must match character for character.
  expect(entryPageScript).toBe(themeBootScript);

  const themeOf = (saved: string) => {
    localStorage.setItem('torvi:theme', saved);
    new Function(themeBootScript)();
    return document.documentElement.getAttribute('data-theme');
  };
  // Quotes are stripped first, so `"dark"` and a bare `light` both count, while `"neon"` and `7`
  // fall back to `system`.
  expect(['"dark"', 'light', '"neon"', '7', ''].map(themeOf)).toEqual([
    'dark',
    'light',
    'system',
    'system',
    'system',
  ]);
});
