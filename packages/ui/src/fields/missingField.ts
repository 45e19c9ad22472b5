const isBlank = ({ value }: Element & { value?: unknown }) =>
  typeof value === 'string' && value.trim() === '';

/** Returns the first required control in `place` that is empty. Undefined: there is none. */
export function blankControlIn(place: Element | null): HTMLElement | undefined {
  const required = place?.querySelectorAll<HTMLElement>('[aria-required=true]:not(:disabled)');
  return [...(required ?? [])].find(isBlank);
}

/**
 * Moves the focus from a disabled main button to the first required field that is empty. This field then shows an
 * error. If there is none, moves the focus to the first invalid field. Returns false if there is no invalid field
 * either.
 */
export function leadToMissing(button: HTMLButtonElement): boolean {
  const place = button.form ?? button.closest('[role=dialog], main');
  const blank = blankControlIn(place);
  const control = blank ?? place?.querySelector<HTMLElement>('[aria-invalid=true]');
  if (!control) return false;
  // Browsers send this event when they check a form. `Field` responds with its error message.
  if (blank) blank.dispatchEvent(new Event('invalid'));
  control.scrollIntoView({ block: 'center' });
  control.focus({ preventScroll: true });
  return true;
}
