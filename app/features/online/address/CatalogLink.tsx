import type { CatalogSettings } from '@torvi/contracts';
import { stripUrlScheme } from '../shared/stripUrlScheme.ts';
import { aroundSlug } from './slug.ts';

interface CatalogLinkProps {
  catalog: Pick<CatalogSettings, 'url' | 'slug'>;
  /** In place of the present one. */
  slug?: string;
  className?: string;
}

/** The address of the catalogue as people read it. The store's own part stands out. */
export function CatalogLink({ catalog, slug = catalog.slug, className }: CatalogLinkProps) {
  const around = aroundSlug(catalog.url, catalog.slug);
  const own = around ? slug : stripUrlScheme(catalog.url);
  const [before = '', after = ''] = around ?? [];
  return (
    <>
      {before.replace(/^https?:\/\//i, '')}
      <strong className={className ?? 'font-semibold text-ink'}>{own}</strong>
      {after.replace(/\/$/, '')}
    </>
  );
}
