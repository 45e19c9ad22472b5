import type { CatalogSettings } from '@torvi/contracts';
import { stripUrlScheme } from '../shared/stripUrlScheme.ts';
import { aroundSlug } from './slug.ts';

interface CatalogLinkProps {
  catalog: Pick<CatalogSettings, 'url' | 'slug'>;
  /** Slug to show instead of the saved one. */
  slug?: string;
}

/** Shows the catalogue's URL with the store's slug highlighted. On phones, the slug has a line of its own. */
export function CatalogLink({ catalog, slug = catalog.slug }: CatalogLinkProps) {
  const [before, after] = aroundSlug(catalog.url, catalog.slug) ?? [];
  if (before === undefined || after === undefined) {
    return <strong className="font-semibold text-ink">{stripUrlScheme(catalog.url)}</strong>;
  }
  return (
    <>
      <span className="max-lg:block max-lg:text-body max-lg:tracking-normal">
        {before.replace(/^https?:\/\//i, '')}
      </span>
      <strong className="font-semibold text-ink">{slug}</strong>
      {after.replace(/\/$/, '')}
    </>
  );
}
