import {
  isFractionalUnit,
  isPack,
  type Measure,
  type PurchaseItem,
  unitOf,
} from '@torvi/contracts';

export interface LineIssue {
  /** In two or three words. */
  badge: string;
  /** What to do about it. */
  text: string;
  /** The answer that is right most often, and what it makes of the line. */
  answer?: { text: string; changes: Measure } | undefined;
}

type Line = Pick<
  PurchaseItem,
  | 'productId'
  | 'variantId'
  | 'productHasVariants'
  | 'productUnit'
  | 'unit'
  | 'quantity'
  | 'receivedQty'
  | 'measures'
>;

const hasArrived = ({ receivedQty, quantity }: Line) => receivedQty > 0 && receivedQty >= quantity;

/** Its product comes in colours or sizes, and nobody has said which of them it is. */
export const lacksVariant = (line: Line) =>
  Boolean(line.productId && line.productHasVariants && !line.variantId) && !hasArrived(line);

/** Asked of goods that were bought in another unit than they are sold in. */
export const packQuestion = (boughtIn: string, soldIn: string) =>
  soldIn === 'un'
    ? `Quantas unidades vêm em cada ${boughtIn.toUpperCase()}?`
    : `Quanto vem em cada ${boughtIn.toUpperCase()}, em ${unitOf(2, soldIn)}?`;

/** Thousands, hundreds and dozens, and what is measured, beside the shop's own kilos, litres and metres. */
const neverOnePiece =
  /^(?:(?:mil|mlh|mlr|cen|cnt|cto|gros|duz|dz|ton|ltr|litr)[a-z]*|t|to|mg|lts|[cdkm]?m(?:t?[23²³]|tr)?)$/;

/** "1 JG é 1 un.": its answer for a set that is sold as one. Of what is weighed or measured there is none. */
export function onePieceAnswer(
  bought: Measure,
  soldIn: string,
  boughtIn = bought.unit,
): string | null {
  const isCounted =
    ![bought.unit, soldIn].some(isFractionalUnit) &&
    !neverOnePiece.test(bought.unit) &&
    Number.isInteger(bought.quantity);
  return isCounted
    ? `1 ${boughtIn.toUpperCase()} é 1 ${soldIn === 'par' ? soldIn : `${soldIn}.`}`
    : null;
}

/** Until the quantity in another unit is typed, there is only the one of the invoice. */
const countedOf = ({ quantity, unit, measures }: Line): Measure =>
  (quantity > 0 ? undefined : measures?.[0]) ?? { quantity, unit };

/** Nobody has said yet how many pieces its boxes hold. */
export function lacksUnitConversion(line: Line): boolean {
  if (hasArrived(line)) return false;
  const { unit } = countedOf(line);
  return line.productId ? Boolean(line.productUnit && unit !== line.productUnit) : isPack(unit);
}

/** What keeps a line from entering the stock, if anything does. */
export function purchaseLineIssue(line: Line): LineIssue | null {
  if (hasArrived(line)) return null;
  if (!line.productId) {
    return {
      badge: 'Sem vínculo',
      text: 'Sem vínculo com o cadastro. Vincule para receber no estoque.',
    };
  }
  if (lacksVariant(line)) {
    return { badge: 'Falta a variação', text: 'Escolha a variação.' };
  }
  if (line.productUnit && lacksUnitConversion(line)) {
    const { productUnit: unit } = line;
    const counted = countedOf(line);
    const answer = onePieceAnswer(counted, unit);
    return {
      badge: 'Unidade diferente',
      text: `${packQuestion(counted.unit, unit)} Escolha a unidade ${unit.toUpperCase()} e digite a quantidade total.`,
      answer: answer ? { text: answer, changes: { quantity: counted.quantity, unit } } : undefined,
    };
  }
  return null;
}
