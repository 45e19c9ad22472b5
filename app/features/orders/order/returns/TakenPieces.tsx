/*
 * Lets the user pick replacement pieces for an exchange and set their quantities. The parent owns
 * the list: adding, changing and removing each pass a complete new array to onChange. A stock
 * search supplies the candidates, starting with the name of the first returned piece. If a typed
 * search finds nothing, the text itself can be added as a product without registration. A picked
 * piece gets a suggested quantity derived from what was returned and what is already taken.
 */
import {
  formatMoney,
  goodsName,
  isFractionalUnit,
  joined,
  type OrderItem,
  roundQty,
  type StockItem,
  sumOf,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { cx, ListSkeleton, SearchInput, Thumbnail } from '@torvi/ui';
import { useRef } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { useStockItems } from '#features/products/api/stock.ts';
import { useProductSearchField } from '#features/products/shared/useProductSearchField.ts';
import { PiecesField } from './PiecesField.tsx';

type Goods = Pick<
  StockItem,
  'name' | 'variantName' | 'thumbUrl' | 'unit' | 'manageStock' | 'stock'
> & {
  /** Null: the product isn't registered in the store. */
  productId: string | null;
  variantId: string | null;
  /**
   * Null for a product that isn't registered. The price is then left out of the text.
   */
  priceCents: number | null;
};

/** Product that the customer takes in exchange for returned pieces. */
export type TakenPiece = Goods & { quantity: number };

/**
 * Drops the zero quantities that a fractional field may hold while the user types. The price isn't
 * passed on, so the request identifies the goods and their quantity alone.
 */
export const takenPiecesToSend = (taken: readonly TakenPiece[]) =>
  taken
    .filter(({ quantity }) => quantity > 0)
    .map(({ productId, variantId, name, quantity }) => ({ productId, variantId, name, quantity }));

/**
 * Builds goods from the typed name alone. With manageStock false, no stock is shown and none can
 * be marked as too low; the 0 is just a filler.
 */
const unregistered = (name: string): Goods => ({
  productId: null,
  variantId: null,
  name,
  variantName: null,
  thumbUrl: null,
  unit: 'un',
  manageStock: false,
  stock: 0,
  priceCents: null,
});

interface TakenPiecesProps {
  taken: readonly TakenPiece[];
  onChange: (taken: TakenPiece[]) => void;
  /** Returned pieces. Never empty. */
  back: readonly Pick<OrderItem, 'name' | 'unit' | 'quantity'>[];
}

/** Asks which pieces the customer takes in exchange for the returned ones. */
export function TakenPieces({ taken, onChange, back }: TakenPiecesProps) {
  const question = useRef<HTMLElement>(null);
  const { search, field } = useProductSearchField();
  // The search results are open until a first piece is taken. After that they appear while the
  // search field has text, so a second piece can still be added.
  const isAsked = taken.length === 0 || field.value !== '';
  const list = useStockItems(
    { q: search || (back[0]?.name ?? ''), filter: 'all', sort: 'name' },
    isAsked,
  );

  /** Suggests a quantity: as many pieces as were returned, since most customers only change size or colour. */
  function replacedBy({ name, unit }: Goods): number {
    // With several returned lines, the name must match as well as the unit. With a single line the
    // unit is enough, so that a different product can replace it.
    const isLike = (each: Pick<OrderItem, 'name' | 'unit'>) =>
      each.unit === unit && (each.name === name || back.length === 1);
    const piecesOf = (some: readonly Pick<OrderItem, 'name' | 'unit' | 'quantity'>[]) =>
      sumOf(some.filter(isLike), ({ quantity }) => quantity);
    // Example: 3 shirts came back and 1 of the same name in another size is already taken, so 2
    // are suggested. If all 3 are covered, or nothing matches, the result isn't positive and 1 is
    // used. Rounding removes the residue that subtracting fractional quantities can leave.
    const left = roundQty(piecesOf(back) - piecesOf(taken));
    return left > 0 ? left : 1;
  }

  // Picking a piece that is already listed leaves its quantity alone. The search text is cleared
  // in both cases, which closes the results once a piece is taken.
  function add(goods: Goods) {
    const isKnown = taken.some((piece) => isSame(piece, goods));
    if (!isKnown) onChange([...taken, { ...goods, quantity: replacedBy(goods) }]);
    field.onChange('');
  }

  return (
    <section ref={question} className="grid grid-cols-1 gap-2">
      <h3 className="font-semibold">Que peça vai no lugar?</h3>
      <ul className="divide-y divide-line empty:hidden">
        {taken.map((piece) => (
          <li
            key={`${piece.productId}/${piece.variantId}/${piece.name}`}
            className="flex items-center gap-3 py-2"
          >
            <GoodsText goods={piece} quantity={piece.quantity} />
            <PiecesField
              label={`Levar ${goodsName(piece)}`}
              unit={piece.unit}
              value={piece.quantity}
              onChange={(quantity) =>
                onChange(
                  taken
                    .map((each) => (each === piece ? { ...piece, quantity } : each))
                    // A fractional quantity may be 0 for a moment, while the user is typing "0,5".
                    .filter((each) => each.quantity > 0 || isFractionalUnit(each.unit)),
                )
              }
            />
          </li>
        ))}
      </ul>
      <SearchInput
        aria-label="Buscar a peça que vai no lugar"
        {...field}
        // Scrolls the section to the top, to make room for the search results below.
        onFocus={() => question.current?.scrollIntoView()}
      />
      {isAsked && (
        <div className="overflow-clip rounded-xl border border-line">
          <ReadList
            flush
            list={list}
            what="os produtos"
            skeleton={<ListSkeleton rows={2} />}
            pagesByButton
            empty={
              search && (
                <GoodsButton goods={unregistered(search)} onPress={add} note="Sem cadastro" />
              )
            }
          >
            {(items) =>
              items.map((item) => (
                <GoodsButton
                  key={`${item.productId}/${item.variantId}`}
                  goods={{ ...item, priceCents: item.chargedPriceCents ?? item.priceCents }}
                  onPress={add}
                />
              ))
            }
          </ReadList>
        </div>
      )}
    </section>
  );
}

/**
 * Two registered goods are the same if product and variant match, whatever their names.
 * Unregistered goods all have null ids, so the name has to tell them apart; without it, a second
 * one could never be added.
 */
const isSame = (one: Goods, other: Goods) =>
  one.productId === other.productId &&
  one.variantId === other.variantId &&
  (one.productId !== null || one.name === other.name);

interface GoodsButtonProps {
  goods: Goods;
  /**
   * Receives the goods as displayed, including the price that the caller has put into them.
   */
  onPress: (goods: Goods) => void;
  note?: string;
}

function GoodsButton({ goods, onPress, note }: GoodsButtonProps) {
  return (
    <button
      type="button"
      onClick={() => onPress(goods)}
      className="flex min-h-14 w-full items-center gap-3 px-3 py-2 text-left -outline-offset-2 hover:bg-surface-2"
    >
      <GoodsText goods={goods} note={note} />
    </button>
  );
}

interface GoodsTextProps {
  goods: Goods;
  /** Quantity that the customer takes. The stock is highlighted if it is lower. */
  quantity?: number;
  note?: string | undefined;
}

function GoodsText({ goods, quantity = 1, note }: GoodsTextProps) {
  const { name, variantName, thumbUrl, unit, manageStock, stock, priceCents } = goods;
  const price = priceCents !== null && withNonBreakingSpaces(formatMoney(priceCents));
  // A shortage just colours the stock text and doesn't prevent the choice. In the search results
  // the quantity defaults to 1, so a product with a managed stock of 0 is marked there, while one
  // with a stock of 1 isn't.
  const isShort = manageStock && quantity > stock;
  return (
    <>
      <Thumbnail name={name} src={thumbUrl} size={40} />
      <span className="min-w-0 grow">
        <span className="block font-medium wrap-anywhere">{name}</span>
        <span className="block text-caption text-ink-2">
          {joined(' · ', [variantName, price, note])}
          {manageStock && ' · '}
          {manageStock && (
            <span className={cx(isShort && 'text-danger')}>
              {formatStockQty(stock, unit)} no estoque
            </span>
          )}
        </span>
      </span>
    </>
  );
}
