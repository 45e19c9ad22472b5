import type { ProductPair } from './records.ts';

/**
 * Returns the direction in which a pair is stronger. If 80% of the buyers of leggings also buy a top, but only 30% of
 * the buyers of tops also buy leggings, `from` is the leggings and `to` is the top.
 */
export function pairDirection({ a, b, confidenceAB, confidenceBA }: ProductPair) {
  return confidenceAB >= confidenceBA
    ? { from: a, to: b, confidence: confidenceAB, otherConfidence: confidenceBA }
    : { from: b, to: a, confidence: confidenceBA, otherConfidence: confidenceAB };
}
