/** Keys that lead from one place to the next, and on from there. */
const leadsOn = /^(Tab|Arrow|Page|Home|End)/;

/**
 * However long a key is held down, it presses once: what comes next under it was not meant. It only goes on to write
 * or erase where it went down, and Enter only in a text of several lines. Once per page.
 */
export function preventKeyRepeat() {
  let pressedAt: EventTarget | null = null;
  const holdBack = (event: KeyboardEvent) => {
    const { key, target } = event;
    if (!event.repeat) {
      pressedAt = target;
      return;
    }
    const isElsewhere = target !== pressedAt && !leadsOn.test(key);
    const pressesAgain = key === 'Enter' && !(target instanceof HTMLTextAreaElement);
    if (!isElsewhere && !pressesAgain) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  addEventListener('keydown', holdBack, { capture: true });
}
