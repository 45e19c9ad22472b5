import { type MouseEvent, useEffect, useLayoutEffect, useRef } from 'react';

/**
 * A step rests its button, which loses the focus, and may take the order off the list. Whoever pressed it by keyboard
 * goes on in the same place, or with the order that has moved up to it. Call the result with the click.
 */
export function useFocusAfterStep(isResting: boolean) {
  const pressed = useRef<HTMLElement | null>(null);
  /** Around the button, which may be another one by then. */
  const place = useRef<Element | null>(null);

  useEffect(() => {
    if (isResting || !place.current) return;
    if (pressed.current?.isConnected) focusFree(pressed.current);
    else focusActionIn(place.current);
  }, [isResting]);

  useLayoutEffect(
    () => () => {
      const row = place.current?.closest('li, tr');
      // The list may come after the rest, when the focus is there again.
      if (!row?.querySelector(':focus, [aria-busy=true]')) return;
      const heir = row.nextElementSibling ?? row.previousElementSibling;
      if (heir) setTimeout(() => focusActionIn(heir));
    },
    [],
  );

  return ({ detail, currentTarget }: MouseEvent<HTMLElement>) => {
    const isByKeyboard = detail === 0;
    pressed.current = currentTarget;
    place.current = isByKeyboard ? currentTarget.parentElement : null;
  };
}

const focusActionIn = (place: Element) =>
  focusFree([...place.querySelectorAll<HTMLElement>('a, button')].at(-1));

function focusFree(action: HTMLElement | undefined) {
  if (document.activeElement === document.body) action?.focus({ preventScroll: true });
}
