import type { ProductPair } from './records.ts';

/** Returns the stronger direction of a pair: buyers of `from` take `to` more often than the other way round. */
export function pairDirection({ a, b, confidenceAB, confidenceBA }: ProductPair) {
  return confidenceAB >= confidenceBA
    ? { from: a, to: b, confidence: confidenceAB, otherConfidence: confidenceBA }
    : { from: b, to: a, confidence: confidenceBA, otherConfidence: confidenceAB };
}
