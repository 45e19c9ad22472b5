/**
 * Runs from one number to another, fast at first, and hands over each frame's. The returned function
 * stops the run.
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

/** The curve of `motionEasings.snappy`. */
const snappy = (progress: number) => 1 - (1 - progress) ** 5;
