import { withoutValidity } from '@torvi/contracts';

/** "LOTE 12" */
const lot = /\blotes?\b[.:nº° ]*[a-z\d-]*\d[a-z\d-]*/gi;
/** "LT AB1234" or "L:3321", but "LT 350ML" and "LT 18 LITROS" are tins. */
const shortLot =
  /\b(?:lt\b[.: ]*|l: ?)(?!\d+(?:[.,]\d+)? ?(?:ml|lt?s?|litros?|k?grs?|k?gs?|gramas?|quilos?|mm?|cm|un|pcs?)\b)[a-z]{0,3}\d[a-z\d-]*(?![,/])/gi;
/** Without a date beside it, "LT RAL9005" is a colour and "LT CR2032" a model. */
const plainShortLot = /\blt\b[.: ]*[a-z]?\d{5,}[a-z\d-]*$/gi;
/** Where the text was too long for all of the date: "LT 4471 VAL 10/2". */
const cutValidity =
  /(?<=\b(?:lt|lotes?)\b[.:nº° ]*[a-z]{0,3}\d[a-z\d-]*) val(?:idade)?\b[.: ]*[\d/.-]*$/i;

/** Without the lot and the validity, which are others each time: "LT A1234 VAL 10/27". */
export function withoutBatch(text: string): string {
  const lasting = withoutValidity(text).replace(cutValidity, ' ');
  return lasting
    .replace(lot, ' ')
    .replace(lasting === text ? plainShortLot : shortLot, ' ')
    .replace(/\s+/g, ' ')
    .trim();
}

interface Described {
  description: string;
}

/** Also where the goods come from another lot. For lines of one code: of another, "LT 473 VAL 10/27" may be a tin. */
export const isSameText = (one: Described, other: Described) =>
  one.description === other.description ||
  withoutBatch(one.description) === withoutBatch(other.description);
