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
