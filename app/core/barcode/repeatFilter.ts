/** A label that stays in view counts again after this time. */
const repeatMs = 1_800;

/** Tells whether a code that the camera reads is another piece, or still the one before. */
export function createRepeatFilter() {
  const takenAt = new Map<string, number>();
  return (code: string): boolean => {
    const now = performance.now();
    if (now - (takenAt.get(code) ?? Number.NEGATIVE_INFINITY) < repeatMs) return false;
    takenAt.set(code, now);
    return true;
  };
}
