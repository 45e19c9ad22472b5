import type { ProductPair } from './records.ts';

/** A pair, read from the product whose buyers take the other one more often. */
export function pairDirection({ a, b, confidenceAB, confidenceBA }: ProductPair) {
  return confidenceAB >= confidenceBA
    ? { from: a, to: b, confidence: confidenceAB, otherConfidence: confidenceBA }
    : { from: b, to: a, confidence: confidenceBA, otherConfidence: confidenceAB };
}
