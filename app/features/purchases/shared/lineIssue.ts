import { isPack, unitOf } from '@torvi/contracts';
import type { PurchaseDraftLine } from './purchaseDraft.ts';

export interface LineIssue {
  /** In two or three words. */
  badge: string;
  /** What to do about it. */
  text: string;
}

type Line = Pick<
  PurchaseDraftLine,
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

/** Until the quantity in another unit is typed, there is only the one of the invoice. */
const countedUnit = ({ quantity, unit, measures }: Line) =>
  quantity > 0 ? unit : (measures?.[0]?.unit ?? unit);

/** Nobody has said yet how many pieces its boxes hold. */
export function hasOpenUnit(line: Line): boolean {
  if (hasArrived(line)) return false;
  const unit = countedUnit(line);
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
    return { badge: 'Falta a variação', text: 'Escolha a cor e o tamanho (variação).' };
  }
  if (line.productUnit && hasOpenUnit(line)) {
    return {
      badge: 'Unidade diferente',
      text: `${packQuestion(countedUnit(line), line.productUnit)} Escolha a unidade ${line.productUnit.toUpperCase()} e digite a quantidade total.`,
    };
  }
  return null;
}
