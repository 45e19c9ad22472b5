/** Vibrates briefly. Does nothing on devices that can't. */
export function vibrate(durationMs = 14) {
  navigator.vibrate?.(durationMs);
}
