/**
 * Animates from one number to another, fast at first. Calls `onFrame` with the number of each frame. Returns a function
 * that stops the animation.
 */
export function animateNumber(
  from: number,
  to: number,
  seconds: number,
  onFrame: (number: number) => void,
): () => void {
  let start: number | undefined;
  let frame = requestAnimationFrame(function run(now) {
    start ??= now;
    const elapsed = (now - start) / 1000;
    if (elapsed >= seconds) return onFrame(to);

    onFrame(from + (to - from) * snappy(elapsed / seconds));
    frame = requestAnimationFrame(run);
  });
  return () => cancelAnimationFrame(frame);
}

/** Easing function with the same curve as `motionEasings.snappy`. */
const snappy = (progress: number) => 1 - (1 - progress) ** 5;
