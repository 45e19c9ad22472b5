import { useEffectEvent, useLayoutEffect } from 'react';
import { isTextEntry } from './textEntry.ts';

interface HotkeyOptions {
  enabled?: boolean | undefined;
  /** Also runs while a text field has the focus. */
  allowInInputs?: boolean | undefined;
}

/** Calls `onPress` for a key such as "/", "f2" or "mod+k". "mod" is ⌘ on Apple devices and Ctrl elsewhere. */
export function useHotkey(
  combination: string,
  onPress: (event: KeyboardEvent) => void,
  { enabled = true, allowInInputs = false }: HotkeyOptions = {},
) {
  const handle = useEffectEvent((event: KeyboardEvent) => {
    const isTyping = !allowInInputs && isTextEntry(document.activeElement);
    if (!event.defaultPrevented && !isTyping && isPressed(combination, event)) onPress(event);
  });
  // A layout effect, so that the key works from the moment when the screen is visible.
  useLayoutEffect(() => {
    if (!enabled) return;
    const listen = (event: KeyboardEvent) => handle(event);
    addEventListener('keydown', listen);
    return () => removeEventListener('keydown', listen);
  }, [enabled]);
}

/**
 * Tells whether Alt, Ctrl or ⌘ is held. Such combinations are left to the browser: Alt + left arrow goes back a page.
 */
export const hasModifier = (event: Pick<KeyboardEvent, 'altKey' | 'ctrlKey' | 'metaKey'>) =>
  event.altKey || event.ctrlKey || event.metaKey;

export const isAppleDevice = () => /Mac|iPhone|iPad/.test(navigator.platform);

function isPressed(combination: string, event: KeyboardEvent): boolean {
  // Browsers send key events without a key when they autofill a form.
  if (!event.key) return false;
  const [key = '', ...modifiers] = combination.toLowerCase().split('+').reverse();
  const wantsMod = modifiers.includes('mod');
  const [mod, other] = isAppleDevice()
    ? [event.metaKey, event.ctrlKey]
    : [event.ctrlKey, event.metaKey];
  return event.key.toLowerCase() === key && mod === wantsMod && !other && !event.altKey;
}
