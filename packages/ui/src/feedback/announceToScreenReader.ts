/** Time for the region to be noticed before it speaks. */
const noticeMs = 100;
const saidMs = 3_000;

/**
 * Answers somebody who can't see what a key has done, or why it did nothing. For what a screen tells by itself there
 * is `Spoken`. Gives back what takes it back.
 */
export function announceToScreenReader(text: string, from = document.activeElement) {
  const region = document.createElement('span');
  region.role = 'status';
  region.className = 'sr-only';
  // Nothing beside an open sheet is heard.
  (from?.closest('[role=dialog], [role=alertdialog]') ?? document.body).append(region);
  setTimeout(() => {
    region.textContent = text;
  }, noticeMs);
  setTimeout(() => region.remove(), saidMs);
  return () => region.remove();
}

/** For a press that does nothing yet: what it would do, or what is still missing. */
export const announceControlName = (control: HTMLElement) =>
  announceToScreenReader(control.ariaLabel ?? control.textContent, control);
