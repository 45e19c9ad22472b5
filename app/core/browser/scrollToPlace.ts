let stopLast = () => {};

/**
 * Scrolls the page to a position in pixels. While the page is still too short, keeps trying for 10 seconds, unless the
 * user scrolls. Returns a function that stops the attempts.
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
