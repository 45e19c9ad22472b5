import { useState, useSyncExternalStore } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { typingPauseMs } from '../feedback/Spoken.tsx';

/** Where somebody is typing or pressing. What has left the page takes that with it. */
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
// A message that came now would move what is being pressed.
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
 * Whether it is time to tell that something is wrong. Whoever types "50,00" has typed 5 cents first: it is told once
 * typing pauses, or at once to who goes on, and then stays until it is right. What is wrong can't be saved meanwhile.
 * Buttons that write digits, as a till has them, are in an element with `data-keypad`.
 */
export function useErrorAfterTyping(isWrong: boolean): boolean {
  const mustWait = useSyncExternalStore(subscribe, () => isWrong && busyAt?.isConnected === true);
  const [isTold, setTold] = useState(false);
  const isDue = isWrong && (isTold || !mustWait);
  if (isDue !== isTold) setTold(isDue);
  return isDue;
}
