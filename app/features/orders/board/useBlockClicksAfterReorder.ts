import { type MouseEvent, useLayoutEffect, useRef } from 'react';

/** As long as a finger on its way down needs to see that something moved. */
const reactionMs = 400;

/**
 * For lists that change by themselves: a press that was aimed at what stood there a moment ago does nothing.
 * Give the result to the list as `onClickCapture`. `order` changes whenever rows have moved.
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
