/*
 * Draws twelve placeholder tiles with the grid's own classes, whichever view is chosen, and
 * presents them to screen readers as a single labelled status.
 */
import { Skeleton } from '@torvi/ui';
import { viewClasses } from '../../tiles/viewClasses.ts';

/**
 * The numbers serve as React keys.
 */
const places = Array.from({ length: 12 }, (_, place) => place);

/** Holds the place of the products until they are here. */
export function ProductsLoading() {
  return (
    <div role="status" aria-label="Carregando produtos" className={`${viewClasses.grid} gap-y-4`}>
      {places.map((place) => (
        <div key={place} className="space-y-2">
          <Skeleton className="aspect-square rounded-xl" />
          <Skeleton className="h-3.5 w-4/5" />
          <Skeleton className="h-4 w-3/5" />
        </div>
      ))}
    </div>
  );
}
