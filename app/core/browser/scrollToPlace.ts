let stopLast = () => {};

/**
 * Scrolls the page to a place, which it may be long enough for only once its records are here. Whoever
 * scrolls by hand meanwhile is left alone. Returns how to give up.
 */
export function scrollToPlace(place: number): () => void {
  stopLast();
  scrollTo(0, place);
  if (place === 0) return () => {};

  const ends = new AbortController();
  const { signal } = ends;
  stopLast = () => ends.abort();
  const growing = new ResizeObserver(() => {
    scrollTo(0, place);
    if (scrollY >= place - 1) ends.abort();
  });
  growing.observe(document.body);
  const patience = setTimeout(stopLast, 10_000);
  signal.addEventListener('abort', () => {
    growing.disconnect();
    clearTimeout(patience);
  });
  for (const event of ['wheel', 'pointerdown', 'keydown']) {
    addEventListener(event, stopLast, { signal, capture: true });
  }
  return stopLast;
}
