const withoutText = new Set('checkbox radio button submit reset range color file image'.split(' '));

/** Tells whether keys pressed in the element change its value. Includes selects. */
export function isTextEntry(element: Element | null): boolean {
  if (element instanceof HTMLInputElement) return !withoutText.has(element.type);
  return (
    element instanceof HTMLTextAreaElement ||
    element instanceof HTMLSelectElement ||
    (element instanceof HTMLElement && element.isContentEditable)
  );
}

let isTapped = false;

/**
 * Records whether the last input was a tap outside of text fields. After such a tap, focusing a field would open the
 * phone's keyboard.
 */
export function noteTap(isTap: boolean) {
  isTapped = isTap;
}

/** Tells whether focusing the element now would open the phone's keyboard. */
export const asksForKeyboard = (element: Element) => isTapped && isTextEntry(element);
