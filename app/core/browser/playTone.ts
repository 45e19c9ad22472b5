import { wakeSpeaker } from './speaker.ts';

interface Tone {
  hertz: number;
  /** From 0 to 1. */
  volume: number;
  ms: number;
  delayMs?: number;
  /** Swells and fades like a bell. Others are even. */
  isBell?: boolean;
}

/** Plays a short tone. Devices that cannot play it stay silent. */
export function playTone({ hertz, volume, ms, delayMs = 0, isBell = false }: Tone) {
  try {
    const speaker = wakeSpeaker();
    const tone = speaker.createOscillator();
    const gain = speaker.createGain();
    const start = speaker.currentTime + delayMs / 1000;
    const end = start + ms / 1000;

    tone.frequency.value = hertz;
    gain.gain.value = volume;
    if (isBell) {
      gain.gain.setValueAtTime(0.0001, start);
      gain.gain.exponentialRampToValueAtTime(volume, start + 0.02);
      gain.gain.exponentialRampToValueAtTime(0.0001, end - 0.02);
    }
    tone.connect(gain).connect(speaker.destination);
    tone.start(start);
    tone.stop(end);
  } catch {
    // No sound then.
  }
}
