import { Badge, buttonClasses, cx, useIsDesktop } from '@torvi/ui';
import { Link } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Storefront from '~icons/ph/storefront';

/** The way from the products to the online catalogue, above the tabs of narrow layouts. */
export function CatalogShortcutButton() {
  const isPublished = useMe().catalog?.isPublished ?? false;
  const canManage = usePermission('catalog.manage');
  const isDesktop = useIsDesktop();
  if (!canManage || isDesktop) return null;

  return (
    <Link
      to="/catalogo"
      data-theme="dark"
      className={cx(
        buttonClasses({ variant: 'dark' }),
        'fixed bottom-[calc(var(--bottom-nav-offset,0px)+var(--bottom-nav-raise,0px)+0.75rem)] left-1/2 z-bar -translate-x-1/2 gap-1.5 rounded-full px-3 text-label shadow-float',
      )}
    >
      <Storefront aria-hidden="true" />
      Pedidos e Catálogo Online
      <Badge size="sm" tone={isPublished ? 'solid' : 'warning'}>
        {isPublished ? 'Publicado' : 'Não publicado'}
      </Badge>
    </Link>
  );
}
