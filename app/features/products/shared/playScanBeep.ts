import { playTone } from '#core/browser/playTone.ts';

/** Plays a short high tone after a successful scan, and a long low tone after a failed one. */
export const playScanBeep = (ok = true) =>
  playTone(ok ? { hertz: 1760, volume: 0.06, ms: 70 } : { hertz: 220, volume: 0.06, ms: 180 });
