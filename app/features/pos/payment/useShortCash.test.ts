// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useShortCash } from './useShortCash.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Unmounting comes first, so the hook's cleanup clears its pending timeout while the fake timers
  // are still installed.
  cleanup();
  vi.useRealTimers();
});

// One hook instance goes through the whole test, so each step starts from the state that the one
// before it left behind.
test('that cash is too little is told after the last digit, or at once to who goes on', () => {
  const { result, rerender } = renderHook(useShortCash, { initialProps: 0 });
  /** Each as what is still missing after a digit. */
  const type = (...missing: number[]) => {
    for (const cents of missing) {
      rerender(cents);
      // These 400 ms are shorter than the typing pause, so the next digit cancels the timer that
      // this one started.
      act(() => vi.advanceTimersByTime(400));
    }
    return result.current.isTold;
  };
  // "50,00" for R$ 45,90.
  expect(type(45_85, 45_40, 40_90, 0)).toBe(false);
  act(() => vi.advanceTimersByTime(2_000));
  expect(result.current.isTold).toBe(false);

  expect(type(45_86, 45_50)).toBe(false);
  act(() => vi.advanceTimersByTime(2_000));
  expect(result.current.isTold).toBe(true);
  // Not once more while she corrects it.
  expect(type(41_90)).toBe(true);
  expect(type(0)).toBe(false);

  expect(type(45_86)).toBe(false);
  // Only 400 ms have passed since the digit, so it is `tell` that sets the flag here and not the
  // timer.
  act(() => result.current.tell());
  expect(result.current.isTold).toBe(true);
});
