/** A short buzz where the device offers one. */
export function vibrate(durationMs = 14) {
  navigator.vibrate?.(durationMs);
}
