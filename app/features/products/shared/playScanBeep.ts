import { playTone } from '#core/browser/playTone.ts';

/** A short high tone for a piece that was counted, a long low one for a scan that failed. */
export const playScanBeep = (ok = true) =>
  playTone(ok ? { hertz: 1760, volume: 0.06, ms: 70 } : { hertz: 220, volume: 0.06, ms: 180 });
