import { playTone } from './playTone.ts';

const bell = { volume: 0.25, ms: 320, isBell: true };

/** Plays two rising tones for good news, such as a new order. */
export function playChime() {
  playTone({ ...bell, hertz: 880 });
  playTone({ ...bell, hertz: 1320, delayMs: 160 });
}
