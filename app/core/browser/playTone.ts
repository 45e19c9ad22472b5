import { wakeSpeaker } from './speaker.ts';

interface Tone {
  hertz: number;
  /** Volume, from 0 to 1. */
  volume: number;
  ms: number;
  delayMs?: number;
  /** Whether the tone swells and fades like that of a bell. Otherwise its volume is constant. */
  isBell?: boolean;
}

/** Plays a short tone. Does nothing on devices that can't play sounds. */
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
    // The device can't play sounds.
  }
}
