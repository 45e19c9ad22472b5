// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { EditorButton } from './EditorButton.tsx';
import type { EditorAction } from './offeredActions.ts';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('the second tap on "Salvar" does not order what has just been saved', () => {
  vi.useFakeTimers();
  const pressed = vi.fn();
  const offering = (does: EditorAction) => (
    <EditorButton
      action={{ does, label: does, isPossible: true }}
      isMain
      isBusy={false}
      isRunning={false}
      onPress={() => pressed(does)}
    />
  );
  const tap = () => fireEvent.click(screen.getByRole('button'));
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

  const { rerender } = render(offering('save'));
  wait(1_000);
  tap();
  rerender(offering('confirm'));
  wait(300);
  tap();
  expect(pressed.mock.calls).toEqual([['save']]);
  wait(1_000);
  tap();
  expect(pressed).toHaveBeenLastCalledWith('confirm');
});
