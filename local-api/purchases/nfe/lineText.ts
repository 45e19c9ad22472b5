/** "LT A1234", "L:3321" or "VAL 10/27", but "LT 350ML" is a tin and "VAL 1/2" a valve. */
const batch =
  /\b(?:lotes?|lt|l:|val(?:idade)?|venc|fab|v:)[.: ]*(?!\d+(?:[.,]\d+)? ?(?:m?l|k?g)[a-z]*\b|\d\/(?:[248]|16)\b)\S*\d\S*/gi;

/** Without the lot and its dates, which are others each time. For texts of one code: "LT 473" may be a tin, too. */
export const withoutBatch = (text: string) => text.replace(batch, '').replace(/\s+/g, ' ').trim();

interface Described {
  description: string;
}

/** Also where the goods come from another lot. */
export const isSameText = (one: Described, other: Described) =>
  withoutBatch(one.description) === withoutBatch(other.description);
