const isBlank = ({ value }: Element & { value?: unknown }) =>
  typeof value === 'string' && value.trim() === '';

/** The first required control in `place` that nobody has filled in. */
export function blankControlIn(place: Element | null): HTMLElement | undefined {
  const required = place?.querySelectorAll<HTMLElement>('[aria-required=true]:not(:disabled)');
  return [...(required ?? [])].find(isBlank);
}

/**
 * Leads from a button that still rests to what it waits for: the first field that is wrong or empty, which then says
 * so. Gives back whether there is one.
 */
export function leadToMissing(button: HTMLButtonElement): boolean {
  const place = button.form ?? button.closest('[role=dialog], main');
  const blank = blankControlIn(place);
  const control = blank ?? place?.querySelector<HTMLElement>('[aria-invalid=true]');
  if (!control) return false;
  // Its `Field` listens, as it would to a browser that checks the form.
  if (blank) blank.dispatchEvent(new Event('invalid'));
  control.scrollIntoView({ block: 'center' });
  control.focus({ preventScroll: true });
  return true;
}
