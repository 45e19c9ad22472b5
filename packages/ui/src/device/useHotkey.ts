import { useEffect, useEffectEvent } from 'react';
import { isTextEntry } from './textEntry.ts';

interface HotkeyOptions {
  enabled?: boolean | undefined;
  /** Also while someone types in a field. */
  allowInInputs?: boolean | undefined;
}

/** Runs on a key such as "/", "f2" or "mod+k"; mod is ⌘ on Apple devices and Ctrl elsewhere. */
export function useHotkey(
  combination: string,
  onPress: (event: KeyboardEvent) => void,
  { enabled = true, allowInInputs = false }: HotkeyOptions = {},
) {
  const handle = useEffectEvent((event: KeyboardEvent) => {
    const isTyping = !allowInInputs && isTextEntry(document.activeElement);
    if (!event.defaultPrevented && !isTyping && isPressed(combination, event)) onPress(event);
  });
  useEffect(() => {
    if (!enabled) return;
    const listen = (event: KeyboardEvent) => handle(event);
    addEventListener('keydown', listen);
    return () => removeEventListener('keydown', listen);
  }, [enabled]);
}

/** With one of these, a key belongs to the browser: Alt and the left arrow go back a page. */
export const hasModifier = (event: Pick<KeyboardEvent, 'altKey' | 'ctrlKey' | 'metaKey'>) =>
  event.altKey || event.ctrlKey || event.metaKey;

export const isAppleDevice = () => /Mac|iPhone|iPad/.test(navigator.platform);

function isPressed(combination: string, event: KeyboardEvent): boolean {
  // Browsers that fill a form in send key events without a key.
  if (!event.key) return false;
  const [key = '', ...modifiers] = combination.toLowerCase().split('+').reverse();
  const wantsMod = modifiers.includes('mod');
  const [mod, other] = isAppleDevice()
    ? [event.metaKey, event.ctrlKey]
    : [event.ctrlKey, event.metaKey];
  return event.key.toLowerCase() === key && mod === wantsMod && !other && !event.altKey;
}
