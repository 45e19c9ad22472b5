interface Tone {
  hertz: number;
  /** From 0 to 1. */
  volume: number;
  ms: number;
}

/** One for all tones: browsers allow a page only a few, and each takes long to make. */
let audio: AudioContext | undefined;
let playing = 0;

/** Plays a short, even tone. Devices that cannot play it stay silent. */
export function playTone({ hertz, volume, ms }: Tone) {
  try {
    audio ??= new AudioContext();
    const speaker = audio;
    const tone = speaker.createOscillator();
    const gain = speaker.createGain();
    tone.frequency.value = hertz;
    gain.gain.value = volume;
    tone.connect(gain).connect(speaker.destination);
    playing += 1;
    tone.onended = () => {
      playing -= 1;
      // An open one keeps a phone's loudspeaker awake.
      if (playing === 0) void speaker.suspend().catch(() => {});
    };
    void speaker.resume().catch(() => {});
    tone.start();
    tone.stop(speaker.currentTime + ms / 1000);
  } catch {
    // No sound then.
  }
}
