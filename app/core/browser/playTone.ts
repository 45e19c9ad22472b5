import { wakeSpeaker } from './speaker.ts';

interface Tone {
  hertz: number;
  /** From 0 to 1. */
  volume: number;
  ms: number;
}

/** Plays a short, even tone. Devices that cannot play it stay silent. */
export function playTone({ hertz, volume, ms }: Tone) {
  try {
    const speaker = wakeSpeaker();
    const tone = speaker.createOscillator();
    const gain = speaker.createGain();
    tone.frequency.value = hertz;
    gain.gain.value = volume;
    tone.connect(gain).connect(speaker.destination);
    tone.start();
    tone.stop(speaker.currentTime + ms / 1000);
  } catch {
    // No sound then.
  }
}
