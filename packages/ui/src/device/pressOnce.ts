/**
 * However long Enter is held down, it presses once: what comes next under it was not meant. Only a text of several
 * lines gets more of them. Once per page.
 */
export function pressOnce() {
  const holdBack = (event: KeyboardEvent) => {
    if (!event.repeat || event.key !== 'Enter' || event.target instanceof HTMLTextAreaElement)
      return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  addEventListener('keydown', holdBack, { capture: true });
}
