import { type MouseEvent, useLayoutEffect, useRef } from 'react';

/** Time that users need to notice that rows have moved. */
const reactionMs = 400;

/**
 * Returns a click handler for a list that updates automatically. It blocks clicks right after rows have moved, since
 * the user probably meant the row that was there before. Pass it to the list as `onClickCapture`. `order` is any text
 * that changes when rows move.
 */
export function useBlockClicksAfterReorder(order: string) {
  const last = useRef({ order, movedAt: Number.NEGATIVE_INFINITY });
  useLayoutEffect(() => {
    if (last.current.order !== order) last.current = { order, movedAt: performance.now() };
  }, [order]);

  return (event: MouseEvent) => {
    const isByKeyboard = event.detail === 0;
    if (isByKeyboard || performance.now() - last.current.movedAt > reactionMs) return;
    event.preventDefault();
    event.stopPropagation();
  };
}
