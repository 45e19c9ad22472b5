/** The page, and the sheets that are open above it. */
let places = [new AbortController()];

/** Ends once the user has left the page or the sheet that is in front now, and stays so if they come back. */
export const leaveSignal = () => (places.at(-1) as AbortController).signal;

export function abortLeaveSignals() {
  const left = places;
  places = [new AbortController()];
  for (const place of left) place.abort();
}

/** Returns what to call when the sheet closes. */
export function addSheetLeaveSignal(): () => void {
  const sheet = new AbortController();
  places.push(sheet);
  return () => {
    places = places.filter((place) => place !== sheet);
    sheet.abort();
  };
}
