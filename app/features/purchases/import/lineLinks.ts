import type { NfeImportResult, Purchase, PurchaseItem } from '@torvi/contracts';
import { inProductUnit } from '../items/changeLines.ts';
import {
  draftToPayload,
  type PurchaseDraftLine,
  purchaseToDraft,
} from '../shared/purchaseDraft.ts';

/** The shop's own goods that a line of the invoice stands for. */
type LinkedGoods = Pick<
  PurchaseItem,
  'variantId' | 'variantName' | 'thumbUrl' | 'productHasVariants' | 'productUnit'
> & { productId: string; productName: string };

export interface LineLink {
  goods: LinkedGoods | null;
  /** By the user. */
  changed: boolean;
  /** To be registered and linked another day. */
  later: boolean;
  /** The user has said that what the supplier counts is one piece of it: "1 JG é 1 un." */
  isOnePiece?: boolean;
}

/** One for each line of the purchase, by its id. */
type LineLinks = Readonly<Record<string, LineLink>>;

export function linksOf({ purchase, lines }: NfeImportResult): LineLinks {
  const items = new Map(purchase.items.map((item) => [item.id, item]));
  return Object.fromEntries(
    lines.map(({ itemId }) => [
      itemId,
      { goods: goodsOf(items.get(itemId)), changed: false, later: false },
    ]),
  );
}

function goodsOf(item: PurchaseItem | undefined): LinkedGoods | null {
  if (!item?.productId) return null;
  const { productId, variantId, variantName, thumbUrl, productHasVariants, productUnit } = item;
  const productName = item.productName ?? item.description;
  return {
    productId,
    productName,
    variantId,
    variantName,
    thumbUrl,
    productHasVariants,
    productUnit,
  };
}

export const needsVariant = ({ goods }: LineLink) =>
  Boolean(goods?.productHasVariants && !goods.variantId);

/** A line as it enters what it is linked to. */
export const linkedItem = <Item extends PurchaseItem | PurchaseDraftLine>(
  item: Item,
  { goods, isOnePiece }: LineLink,
): Item => {
  const unit = goods?.productUnit ?? null;
  const entered = inProductUnit(item, unit);
  return isOnePiece && unit ? { ...entered, unit } : entered;
};

export const hasOtherUnit = ({ goods }: LineLink, { unit }: Pick<PurchaseItem, 'unit'>) =>
  Boolean(goods?.productUnit && goods.productUnit !== unit);

export type LineState = 'linked' | 'pending' | 'later';

export function lineState(link: LineLink, line: Pick<PurchaseItem, 'unit'>): LineState {
  if (link.later) return 'later';
  return link.goods && !needsVariant(link) && !hasOtherUnit(link, line) ? 'linked' : 'pending';
}

const isDecided = ({ changed, isOnePiece = false }: LineLink) => changed || isOnePiece;

/** The user has decided something that is not saved yet. */
export const hasNewLinks = (links: LineLinks) => Object.values(links).some(isDecided);

/** The lines of the purchase as the user has linked them. The others stay as they are by now. */
export function linesToSave(purchase: Purchase, links: LineLinks) {
  const draft = purchaseToDraft(purchase);
  const lines = draft.lines.map((line) => {
    const link = line.id === undefined ? undefined : links[line.id];
    if (!link || !isDecided(link)) return line;
    const { productId = null, variantId = null } = (!link.later && link.goods) || {};
    return { ...linkedItem(line, link), productId, variantId };
  });
  return draftToPayload({ ...draft, lines }).items;
}
