/*
 * Draws one product as a button: a square picture with badges on it, and below it the name, the
 * price and a stock hint in a block of fixed height. The price and hint functions feed both the
 * visible text and, through `productInWords`, the spoken label, so the two agree. The tile holds
 * no state: the quantity and the highlight come in as props, and a click goes out through
 * `onPick`.
 */
import type { PosProduct } from '@torvi/contracts';
import { cx, Kbd, Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import { posProductElementId } from './posProductElementId.ts';
import { productInWords } from './productInWords.ts';
import { productPriceTexts } from './productPriceTexts.ts';
import { hintClasses, productStockHint } from './productStockHint.ts';
import { QtyBadge } from './QtyBadge.tsx';

export interface ProductItemProps {
  /**
   * Compared by identity, both by `memo` and by the hint cache in `productStockHint`. A change
   * must arrive as a new object, because one mutated in place would keep its old hint.
   */
  product: PosProduct;
  /** Quantity of this product in the cart. */
  qty: number;
  /** Whether the product is highlighted with the keyboard, so that Enter adds it. */
  isActive: boolean;
  /**
   * Receives the pressed button as `element`. Pass the same function on every render, since a new
   * one defeats `memo` and redraws the tiles.
   */
  onPick: (product: PosProduct, element: HTMLElement) => void;
}

/**
 * Shows a product in the grid view. Memoised, so that selling one product doesn't re-render the other tiles. All tiles
 * have the same height, which `NearRows` requires.
 */
export const ProductTile = memo(function ProductTile({
  product,
  qty,
  isActive,
  onPick,
}: ProductItemProps) {
  // Without a promotion `percentOff` is 0 and `fullPrice` is undefined, which leaves out the badge
  // and the struck price.
  const { price, fullPrice, percentOff } = productPriceTexts(product);
  const hint = productStockHint(product);
  // The danger tone is given only when counted stock is zero or less, so a product without stock
  // control never fades. Fading doesn't disable the button, and a sold-out tile can still be
  // picked.
  const isSoldOut = hint?.tone === 'danger';
  // The sample has 12 characters, so R$ 99.999,99 still gets the large figures, while R$
  // 100.000,00 has 13 and gets the small ones.
  const isLong = price.length > 'R$ 99.999,99'.length;

  return (
    <button
      type="button"
      id={posProductElementId(product.id)}
      aria-label={`Adicionar ${productInWords(product, qty)}`}
      aria-current={isActive || undefined}
      onClick={({ currentTarget }) => onPick(product, currentTarget)}
      className="group min-w-0 pb-3 text-left sm:pb-2 outline-none"
    >
      <span
        data-flight-source
        className={cx(
          'relative mb-1.5 block aspect-square rounded-xl text-heading outline-focus transition-[scale] duration-press group-focus-visible:outline-2 group-focus-visible:outline-offset-2 group-active:scale-97 motion-reduce:group-active:scale-100',
          isActive && 'outline-2 outline-offset-2',
        )}
      >
        <Thumbnail
          name={product.name}
          src={product.thumbUrl}
          size="fill"
          className={cx(
            'pointer-events-none',
            isSoldOut && (product.thumbUrl ? 'opacity-45 grayscale-35' : 'opacity-50'),
          )}
        />
        {percentOff > 0 && (
          <span className="absolute top-1.5 left-1.5 rounded-xs bg-dark px-1.5 py-0.5 text-caption font-semibold text-accent">
            -{percentOff}%
          </span>
        )}
        {qty > 0 && (
          <>
            <span className="absolute inset-0 rounded-xl inset-ring-3 inset-ring-primary" />
            <QtyBadge qty={qty} className="absolute top-1.5 right-1.5" />
          </>
        )}
        {isActive && <Kbd className="absolute right-1.5 bottom-1.5">Enter</Kbd>}
      </span>
      <span className="block h-19">
        <span className="line-clamp-2 text-caption text-ink-2">{product.name}</span>
        {/* If the old price doesn't fit beside the new one, it wraps to a second line, which is hidden. */}
        <span className="block h-5.5 overflow-hidden">
          <span
            className={cx(
              'font-bold whitespace-nowrap tabular-nums',
              isLong
                ? 'text-caption tracking-tighter max-sm:text-[0.75rem]'
                : 'font-figures text-figure-md max-sm:text-body max-sm:tracking-tight',
            )}
          >
            {price}
          </span>
          {fullPrice && (
            <>
              {' '}
              <s className="text-micro tracking-tight whitespace-nowrap text-ink-3">{fullPrice}</s>
            </>
          )}
        </span>
        <span className={cx('block cut text-caption', hint && hintClasses[hint.tone])}>
          {hint?.text}
        </span>
      </span>
    </button>
  );
});
