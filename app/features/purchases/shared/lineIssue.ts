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
  // Until the quantity in another unit is typed, there is only the one of the invoice.
  const counted = line.quantity > 0 ? line.unit : (line.measures?.[0]?.unit ?? line.unit);
  if (line.productUnit && counted !== line.productUnit) {
    const [unit, productUnit] = [counted, line.productUnit].map((code) => code.toUpperCase());
    return {
      badge: 'Unidade diferente',
      text: `A nota está em ${unit} e o produto em ${productUnit}. Ajuste quantidade e custo para ${productUnit}.`,
    };
  }
  return null;
}
