/** Navigation keys. While held, they keep working after the focus has moved to another element. */
const leadsOn = /^(Tab|Arrow|Page|Home|End)/;

/**
 * Ignores the repeated events of a held key once the focus has moved, so that the key doesn't act on whatever has
 * opened meanwhile. Navigation keys are never ignored, and Enter repeats only in text areas. Call once per page.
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
