import type { NfeImportResult, Purchase, PurchaseItem } from '@torvi/contracts';
import { inProductUnit } from '../items/changeLines.ts';
import {
  draftToPayload,
  type PurchaseDraftLine,
  purchaseToDraft,
} from '../shared/purchaseDraft.ts';

/** Product of the store that an invoice line is linked to. */
type LinkedGoods = Pick<
  PurchaseItem,
  'variantId' | 'variantName' | 'thumbUrl' | 'productHasVariants' | 'productUnit'
> & { productId: string; productName: string };

export interface LineLink {
  goods: LinkedGoods | null;
  /** True: the user has changed the link. */
  changed: boolean;
  /** True: the user wants to register the product later. The line stays without a link until then. */
  later: boolean;
  /** True: the user has confirmed that the supplier's unit is a single piece: "1 JG é 1 un." */
  isOnePiece?: boolean;
}

/** Links of all lines, by the id of the purchase item. */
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

/** Returns a line in the unit of the linked product. The unit stays the same if the quantity can't be converted. */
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

/** Tells whether there are links that the user has changed and that must be saved. */
export const hasNewLinks = (links: LineLinks) => Object.values(links).some(isDecided);

/** Returns all lines for the request. Those that the user hasn't changed stay as they are on the server. */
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
