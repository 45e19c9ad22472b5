import type { KeyboardEvent } from 'react';
import { hasModifier } from '../device/useHotkey.ts';

const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

interface Option {
  value: string;
  disabled?: boolean | undefined;
}

/**
 * Returns the value of the only option in a group that the Tab key reaches: the chosen one, or else the first.
 * Undefined: all options are disabled.
 */
export function tabStop(options: readonly Option[], chosen: string | null | undefined) {
  const enabled = options.filter((option) => !option.disabled);
  return (enabled.find((option) => option.value === chosen) ?? enabled[0])?.value;
}

/**
 * Moves the focus to the next or previous button of a group when an arrow key is pressed, and from the last one to the
 * first. Returns the focused button. Undefined: the key did nothing.
 */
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

/** Moves through radio buttons or tabs with the arrow keys, and chooses each one that gets the focus. */
export function chooseWithArrows(event: KeyboardEvent<HTMLElement>) {
  moveWithArrows(event)?.click();
}
