const withoutText = new Set('checkbox radio button submit reset range color file image'.split(' '));

/** Whether keys pressed there write something. */
export function isTextEntry(element: Element | null): boolean {
  if (element instanceof HTMLInputElement) return !withoutText.has(element.type);
  return (
    element instanceof HTMLTextAreaElement ||
    element instanceof HTMLSelectElement ||
    (element instanceof HTMLElement && element.isContentEditable)
  );
}

let isTapped = false;

/** To be called with each press: after a tap, a field that got the focus would bring the phone's keyboard up. */
export function noteTap(isTap: boolean) {
  isTapped = isTap;
}

/** Whether the focus would bring it up. */
export const asksForKeyboard = (element: Element) => isTapped && isTextEntry(element);
