import {
  countLabel,
  formatInteger,
  type ProductMatrixClass,
  productMatrixClasses,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { matrixClassStyles } from './matrixClasses.tsx';

/**
 * Classes in the order of the 2 × 2 grid: those that sell well are on the right, those with a high margin at the top.
 */
const quadrants = ['joia_escondida', 'estrela', 'encalhe', 'carro_chefe'] as const;

interface MiniMatrixProps {
  counts: Readonly<Partial<Record<ProductMatrixClass, number>>>;
  onPick: (value: ProductMatrixClass) => void;
  selected?: ProductMatrixClass | undefined;
  size?: 'sm' | 'md' | undefined;
  /** Names of some products of each class. */
  names?: Readonly<Partial<Record<ProductMatrixClass, readonly string[]>>> | undefined;
}

/** Shows the number of products in each class, in a 2 × 2 grid that is arranged like the chart. */
export function MiniMatrix({ counts, onPick, selected, size = 'md', names }: MiniMatrixProps) {
  return (
    <div className="grid grid-cols-2 gap-0.75">
      {quadrants.map((value) => {
        const { icon, tint, text } = matrixClassStyles[value];
        const { label, plural } = productMatrixClasses[value];
        const count = counts[value] ?? 0;
        const products = names?.[value] ?? [];
        const isDimmed = selected !== undefined && selected !== value;
        return (
          <button
            key={value}
            type="button"
            aria-label={`${countLabel(count, label.toLowerCase(), plural.toLowerCase())}: ver na matriz`}
            onClick={() => onPick(value)}
            // Only the background is faded: the button still works, so its text must stay readable.
            style={{
              background: isDimmed
                ? `color-mix(in oklab, ${tint} 45%, var(--color-surface))`
                : tint,
            }}
            className={cx(
              'grid grid-cols-[minmax(0,1fr)_auto] items-end gap-1 rounded-lg px-2.5 py-2 text-left text-caption font-semibold transition-[background-color] duration-200',
              size === 'sm' ? 'min-h-19' : 'min-h-26 sm:px-3.5 sm:py-3',
              text,
            )}
          >
            <span
              aria-hidden="true"
              className={cx('col-span-2 self-start [&_svg]:size-4', isDimmed && 'opacity-45')}
            >
              {icon}
            </span>
            <span className="min-w-0">
              {plural}
              {products.length > 0 && (
                <span className="line-clamp-2 font-normal text-ink-2">{products.join(', ')}</span>
              )}
            </span>
            <span
              className={cx(
                'font-figures text-ink tabular-nums',
                size === 'sm' ? 'text-figure-md' : 'text-figure-lg',
              )}
            >
              {formatInteger(count)}
            </span>
          </button>
        );
      })}
    </div>
  );
}
