/*
 * Renders either a plain icon or a toggle button, depending on `canManage`. It keeps no state of
 * its own: a click reports the product's id, and the star changes when `isFeatured` arrives with a
 * new value.
 */
import type { ProductListItem } from '@torvi/contracts';
import { IconButton, vibrate } from '@torvi/ui';
import Star from '~icons/ph/star';
import StarFill from '~icons/ph/star-fill';

interface FavoriteStarProps {
  product: Pick<ProductListItem, 'id' | 'name' | 'isFeatured'>;
  canManage: boolean;
  onToggle: (id: string) => void;
}

/** Shows whether a product is featured. Users with permission can change that. */
export function FavoriteStar({ product, canManage, onToggle }: FavoriteStarProps) {
  const { id, name, isFeatured } = product;
  // Without permission there is nothing to press, so a product that isn't featured shows nothing
  // instead of an empty star.
  if (!canManage) {
    return isFeatured ? (
      <span className="grid size-10 shrink-0 place-items-center text-gold-strong">
        <StarFill role="img" aria-label="Em destaque" className="size-5" />
      </span>
    ) : null;
  }

  return (
    <IconButton
      aria-pressed={isFeatured}
      aria-label={isFeatured ? `Remover ${name} dos destaques` : `Destacar ${name}`}
      onClick={() => {
        vibrate();
        onToggle(id);
      }}
      className={isFeatured ? 'text-gold-strong' : 'text-ink-3'}
    >
      {isFeatured ? <StarFill /> : <Star />}
    </IconButton>
  );
}
