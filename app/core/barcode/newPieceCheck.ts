/** Time in milliseconds after which a barcode that stays in view counts as another piece. */
const repeatMs = 1_800;

/**
 * Returns a function that tells whether a barcode counts as another piece. False: the same barcode was counted less
 * than `repeatMs` ago.
 */
export function createNewPieceCheck() {
  const takenAt = new Map<string, number>();
  return (code: string): boolean => {
    const now = performance.now();
    if (now - (takenAt.get(code) ?? Number.NEGATIVE_INFINITY) < repeatMs) return false;
    takenAt.set(code, now);
    return true;
  };
}
