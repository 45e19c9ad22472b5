/** Time in milliseconds that screen readers need to notice a new live region before its text is set. */
const noticeMs = 100;
const saidMs = 3_000;

/**
 * Announces to screen readers what a key press has done, or why it did nothing. Changes without a key press are
 * announced by `Spoken`. Returns a function that cancels the announcement.
 */
export function announceToScreenReader(text: string, from = document.activeElement) {
  const region = document.createElement('span');
  region.role = 'status';
  region.className = 'sr-only';
  // While a dialog is open, screen readers ignore everything outside of it.
  (from?.closest('[role=dialog], [role=alertdialog]') ?? document.body).append(region);
  setTimeout(() => {
    region.textContent = text;
  }, noticeMs);
  setTimeout(() => region.remove(), saidMs);
  return () => region.remove();
}

/** Announces the label of a control that can't act yet: what it would do, or what is still missing. */
export const announceControlName = (control: HTMLElement) =>
  announceToScreenReader(control.ariaLabel ?? control.textContent, control);
