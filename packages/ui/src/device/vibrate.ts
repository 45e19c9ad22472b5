/**
 * Vibrates briefly, or does nothing where the browser has no vibration.
 */
export function vibrate(durationMs = 14) {
  navigator.vibrate?.(durationMs);
}
