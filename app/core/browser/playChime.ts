import { wakeSpeaker } from './speaker.ts';

/** Two rising tones for good news, such as a new order. Devices that cannot play them stay silent. */
export function playChime() {
  try {
    const speaker = wakeSpeaker();
    playTone(speaker, 880, 0);
    playTone(speaker, 1320, 0.16);
  } catch {
    // No sound then.
  }
}

function playTone(speaker: AudioContext, hertz: number, delay: number) {
  const start = speaker.currentTime + delay;
  const tone = speaker.createOscillator();
  const volume = speaker.createGain();

  tone.frequency.value = hertz;
  volume.gain.setValueAtTime(0.0001, start);
  volume.gain.exponentialRampToValueAtTime(0.25, start + 0.02);
  volume.gain.exponentialRampToValueAtTime(0.0001, start + 0.3);

  tone.connect(volume).connect(speaker.destination);
  tone.start(start);
  tone.stop(start + 0.32);
}
