import {
  isFractionalUnit,
  isPack,
  type Measure,
  type PurchaseItem,
  unitOf,
} from '@torvi/contracts';

export interface LineIssue {
  /** Name of the problem in two or three words. */
  badge: string;
  /** Explanation of the problem, and what the user should do. */
  text: string;
  /** Most likely solution: the text of its button, and the changes that it makes to the line. */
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

/** Tells whether the user still has to choose the variant of a line. */
export const lacksVariant = (line: Line) =>
  Boolean(line.productId && line.productHasVariants && !line.variantId) && !hasArrived(line);

/** Returns the question how many pieces the supplier's unit contains, for goods that are sold in another unit. */
export const packQuestion = (boughtIn: string, soldIn: string) =>
  soldIn === 'un'
    ? `Quantas unidades vêm em cada ${boughtIn.toUpperCase()}?`
    : `Quanto vem em cada ${boughtIn.toUpperCase()}, em ${unitOf(2, soldIn)}?`;

/** Units that are never a single piece: thousands, hundreds, dozens, and measures such as tonnes or square metres. */
const neverOnePiece =
  /^(?:(?:mil|mlh|mlr|cen|cnt|cto|gros|duz|dz|ton|ltr|litr)[a-z]*|t|to|mg|lts|[cdkm]?m(?:t?[23²³]|tr)?)$/;

/**
 * Returns the statement that the supplier's unit is a single piece: "1 JG é 1 un." Null: it can't be, because the goods
 * are weighed or measured, or the unit always contains several pieces.
 */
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

/**
 * Returns the quantity of a line. If the user has changed the unit but not typed the quantity yet, returns the quantity
 * on the invoice.
 */
const countedOf = ({ quantity, unit, measures }: Line): Measure =>
  (quantity > 0 ? undefined : measures?.[0]) ?? { quantity, unit };

/**
 * Tells whether the quantity in the product's unit is unknown, for example because nobody has entered how many pieces a
 * box contains.
 */
export function lacksUnitConversion(line: Line): boolean {
  if (hasArrived(line)) return false;
  const { unit } = countedOf(line);
  return line.productId ? Boolean(line.productUnit && unit !== line.productUnit) : isPack(unit);
}

/** Returns the problem that has to be solved before a line can be received. Null: there is none. */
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
