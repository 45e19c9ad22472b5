/** One for all sounds: browsers allow a page only a few, and each takes long to make. */
let speaker: AudioContext | undefined;
let nextRest: ReturnType<typeof setTimeout> | undefined;

/** The device's loudspeaker, awake for the next two seconds. Fails on devices without sound. */
export function wakeSpeaker(): AudioContext {
  speaker ??= new AudioContext();
  const awake = speaker;
  void awake.resume().catch(() => {});
  clearTimeout(nextRest);
  // An open one uses up the battery.
  nextRest = setTimeout(() => void awake.suspend().catch(() => {}), 2_000);
  return awake;
}

/** Safari plays only through what a press of the page has woken. */
function openAtFirstPress() {
  if (speaker?.state === 'running') return;
  // What it was not allowed to play must not be heard late.
  void speaker?.close().catch(() => {});
  speaker = undefined;
  try {
    wakeSpeaker();
  } catch {
    // No sound then.
  }
}

// The screen answers the press first.
const soon = () => setTimeout(openAtFirstPress, 200);
globalThis.addEventListener?.('click', soon, { capture: true, once: true });
