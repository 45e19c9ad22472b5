/** Audio context that all sounds share: browsers allow a page only a few, and creating one is slow. */
let speaker: AudioContext | undefined;
let nextRest: ReturnType<typeof setTimeout> | undefined;

/** Returns the audio context, ready to play for the next two seconds. Throws on devices without sound. */
export function wakeSpeaker(): AudioContext {
  speaker ??= new AudioContext();
  const awake = speaker;
  void awake.resume().catch(() => {});
  clearTimeout(nextRest);
  // Suspended after two seconds, because a running audio context uses up the battery.
  nextRest = setTimeout(() => void awake.suspend().catch(() => {}), 2_000);
  return awake;
}

/** Starts the audio context after the first click on the page. Safari plays no sound before that. */
function openAtFirstPress() {
  if (speaker?.state === 'running') return;
  // Discards an audio context that the browser has blocked. Otherwise, its earlier sounds would be played now.
  void speaker?.close().catch(() => {});
  speaker = undefined;
  try {
    wakeSpeaker();
  } catch {
    // The device can't play sounds.
  }
}

// Delayed, so that the page can respond to the click first.
const soon = () => setTimeout(openAtFirstPress, 200);
globalThis.addEventListener?.('click', soon, { capture: true, once: true });
