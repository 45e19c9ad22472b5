import type { PairProduct } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import Plus from '~icons/ph/plus-bold';

interface PairAvatarProps {
  a: PairProduct;
  b: PairProduct;
  /** Size of each picture in pixels. */
  size: number;
  onDark?: boolean | undefined;
}

/** Shows the pictures of two products that sell together. Each picture links to its product. */
export function PairAvatar({ a, b, size, onDark = false }: PairAvatarProps) {
  const picture = ({ productId, name, imageUrl }: PairProduct) => (
    <Link
      to={paths.product(productId)}
      aria-label={`Abrir ${name}`}
      className={cx('grid rounded-xl ring-2', onDark ? 'ring-dark' : 'ring-surface')}
    >
      <Thumbnail name={name} src={imageUrl} size={size} />
    </Link>
  );
  return (
    <div className="flex w-fit shrink-0 items-center">
      {picture(a)}
      <span
        aria-hidden="true"
        className={cx(
          'pointer-events-none z-1 -mx-2 grid size-6 place-items-center rounded-full ring-2',
          onDark ? 'bg-accent text-on-accent ring-dark' : 'bg-surface-3 text-ink-2 ring-surface',
        )}
      >
        <Plus className="size-3" />
      </span>
      {picture(b)}
    </div>
  );
}
