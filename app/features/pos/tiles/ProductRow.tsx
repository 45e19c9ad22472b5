import { cx, Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import Plus from '~icons/ph/plus-bold';
import type { ProductItemProps } from './ProductTile.tsx';
import { posProductElementId } from './posProductElementId.ts';
import { productInWords } from './productInWords.ts';
import { productPriceTexts } from './productPriceTexts.ts';
import { hintClasses, productStockHint } from './productStockHint.ts';
import { QtyBadge } from './QtyBadge.tsx';

/** Shows a product in the list view. Like tiles, rows are memoised and all have the same height. */
export const ProductRow = memo(function ProductRow({
  product,
  qty,
  isActive,
  onPick,
}: ProductItemProps) {
  const { price, fullPrice } = productPriceTexts(product);
  const hint = productStockHint(product);

  return (
    <button
      type="button"
      id={posProductElementId(product.id)}
      aria-label={`Adicionar ${productInWords(product, qty)}${product.code ? `, ${product.code}` : ''}`}
      aria-current={isActive || undefined}
      onClick={({ currentTarget }) => onPick(product, currentTarget)}
      className={cx(
        'flex h-17 min-w-0 items-center gap-3 border-b border-line px-3 text-left -outline-offset-2 transition-colors duration-press',
        qty > 0 ? 'bg-primary-soft' : 'hover:bg-surface-2 active:bg-surface-3',
        isActive && 'outline-2 outline-focus',
      )}
    >
      <span data-flight-source className={cx('shrink-0', hint?.tone === 'danger' && 'opacity-50')}>
        <Thumbnail
          name={product.name}
          src={product.thumbUrl}
          size={44}
          rounded="lg"
          className="pointer-events-none"
        />
      </span>
      <span className="min-w-0 grow">
        <span className="block cut font-medium">{product.name}</span>
        <span className="block cut text-caption text-ink-3">
          {product.code && <span className="font-mono">{product.code}</span>}
          {product.code && hint && ' · '}
          {hint && <span className={hintClasses[hint.tone]}>{hint.text}</span>}
        </span>
      </span>
      <span className="shrink-0 text-right">
        {fullPrice && <s className="block text-caption text-ink-3">{fullPrice}</s>}
        <span className="block font-figures text-figure-md font-semibold tabular-nums">
          {price}
        </span>
      </span>
      {qty > 0 ? (
        <QtyBadge qty={qty} className="shrink-0" />
      ) : (
        <span className="grid size-6.5 shrink-0 place-items-center rounded-full bg-surface-2 text-ink-2">
          <Plus aria-hidden="true" className="size-3.5" />
        </span>
      )}
    </button>
  );
});
