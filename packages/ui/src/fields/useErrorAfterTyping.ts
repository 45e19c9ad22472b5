import { useState, useSyncExternalStore } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { typingPauseMs } from '../feedback/Spoken.tsx';

/**
 * Element in which the user is typing or which is being pressed. No longer counts once it has been removed from the
 * page.
 */
let busyAt: Element | null = null;
let pause: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<() => void>();

function begin(at: Element) {
  busyAt = at;
  clearTimeout(pause);
  pause = setTimeout(end, typingPauseMs);
}

function end() {
  busyAt = null;
  clearTimeout(pause);
  for (const listener of listeners) listener();
}

const listen = (type: string, hear: (event: Event, at: Element) => void) =>
  globalThis.document?.addEventListener(
    type,
    (event) => event.target instanceof Element && hear(event, event.target),
    { capture: true },
  );

listen('input', (_, at) => {
  if (isTextEntry(at) && !(at instanceof HTMLSelectElement)) begin(at);
});
// An error message that appears during a press would move the button that the user is pressing.
listen('mousedown', (_, at) => begin(at));
listen('click', (_, at) => (at.closest('[data-keypad]') ? begin(at) : end()));
listen('focusout', (_, at) => at === busyAt && end());
listen('submit', end);
listen('keydown', (event) => {
  if (event instanceof KeyboardEvent && /^(Enter|F\d+)$/.test(event.key)) end();
});

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Tells whether to show an error. While the user types, a value may only be unfinished: "50,00" begins as 5 cents. So
 * the error appears after a pause in typing, or when the user leaves the field or presses Enter. It then stays until
 * the value is valid.
 *
 * Buttons that type digits, such as those of an on-screen keypad, need a parent with `data-keypad`.
 */
export function useErrorAfterTyping(isWrong: boolean): boolean {
  const [isTold, setTold] = useState(false);
  // A visible error never waits. Otherwise, the end of the pause would render the field again during a click, and React
  // would miss that the click has ticked a checkbox there.
  const mustWait = useSyncExternalStore(
    subscribe,
    () => isWrong && !isTold && busyAt?.isConnected === true,
  );
  const isDue = isWrong && !mustWait;
  if (isDue !== isTold) setTold(isDue);
  return isDue;
}
