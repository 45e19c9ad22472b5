import type { KeyboardEvent } from 'react';
import { hasModifier } from '../device/useHotkey.ts';

const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

interface Option {
  value: string;
  disabled?: boolean | undefined;
}

/** The one option of a group that the Tab key reaches: the chosen one, else the first. */
export function tabStop(options: readonly Option[], chosen: string | null | undefined) {
  const enabled = options.filter((option) => !option.disabled);
  return (enabled.find((option) => option.value === chosen) ?? enabled[0])?.value;
}

/** Arrow keys move the focus through a group's buttons, round and round. */
export function moveWithArrows(event: KeyboardEvent<HTMLElement>): HTMLElement | undefined {
  const step = steps[event.key];
  const buttons = [...event.currentTarget.querySelectorAll('button')].filter(
    (button) => !button.disabled,
  );
  const position = buttons.findIndex((button) => button.matches(':focus'));
  if (!step || position < 0 || hasModifier(event)) return;

  event.preventDefault();
  const next = buttons.at((position + step) % buttons.length);
  next?.focus();
  return next;
}

/** For radio groups and tabs, where the option that takes the focus is also chosen. */
export function chooseWithArrows(event: KeyboardEvent<HTMLElement>) {
  moveWithArrows(event)?.click();
}
