/** Controllers of the leave signals: one for the page, and one for each open sheet above it. */
let places = [new AbortController()];

/**
 * Returns a signal that aborts once the user leaves the current page or the topmost sheet. It stays aborted if the user
 * comes back.
 */
export const leaveSignal = () => (places.at(-1) as AbortController).signal;

export function abortLeaveSignals() {
  const left = places;
  places = [new AbortController()];
  for (const place of left) place.abort();
}

/**
 * Adds a leave signal for a sheet that opens. Returns a function that aborts the signal. Call that function when the
 * sheet closes.
 */
export function addSheetLeaveSignal(): () => void {
  const sheet = new AbortController();
  places.push(sheet);
  return () => {
    places = places.filter((place) => place !== sheet);
    sheet.abort();
  };
}
