/** One for all tones: browsers allow a page only a few, and each takes long to make. */
let audio: AudioContext | undefined;
let playing = 0;

/** A short high tone for a piece that was counted, a long low one for a scan that failed. */
export function playScanBeep(ok = true) {
  try {
    audio ??= new AudioContext();
    const speaker = audio;
    const tone = speaker.createOscillator();
    const volume = speaker.createGain();
    tone.frequency.value = ok ? 1760 : 220;
    volume.gain.value = 0.06;
    tone.connect(volume).connect(speaker.destination);
    playing += 1;
    tone.onended = () => {
      playing -= 1;
      // An open one keeps a phone's loudspeaker awake.
      if (playing === 0) void speaker.suspend().catch(() => {});
    };
    void speaker.resume().catch(() => {});
    tone.start();
    tone.stop(speaker.currentTime + (ok ? 0.07 : 0.18));
  } catch {
    // No sound then.
  }
}
