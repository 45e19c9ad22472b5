import { withCache } from '@torvi/contracts';

/**
 * Pattern for batch numbers and dates, such as "LT A1234", "L:3321" or "VAL 10/27". "LT 350ML" (a tin) and "VAL 1/2" (a
 * valve) don't match.
 */
const batch =
  /\b(?:lotes?|lt|l:|val(?:idade)?|venc|fab|v:)[.: ]*(?!\d+(?:[.,]\d+)? ?(?:m?l|k?g)[a-z]*\b|\d\/(?:[248]|16)\b)\S*\d\S*/gi;

/**
 * Returns a text without batch number and dates, which differ on each invoice. Only for comparing texts with the same
 * supplier code, because "LT 473" may also be a tin.
 */
export const withoutBatch = withCache((text) =>
  text.replace(batch, '').replace(/\s+/g, ' ').trim(),
);

interface Described {
  description: string;
}

/** Tells whether two lines have the same text, apart from batch number and dates. */
export const isSameText = (one: Described, other: Described) =>
  withoutBatch(one.description) === withoutBatch(other.description);
