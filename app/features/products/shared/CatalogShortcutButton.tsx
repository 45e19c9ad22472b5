/*
 * Renders a pill-shaped link, fixed above the bottom navigation, with a badge that tells whether
 * the catalogue is published. It appears only for users who may manage the catalogue and only on
 * small screens.
 */
import { Badge, buttonClasses, cx, useIsDesktop } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Storefront from '~icons/ph/storefront';

/** Shows a floating link to the online catalogue on phones and tablets. */
export function CatalogShortcutButton() {
  // A company without a catalogue counts as not published, so the link still appears, with the
  // warning badge.
  const isPublished = useMe().catalog?.isPublished ?? false;
  const canManage = usePermission('catalog.manage');
  const isDesktop = useIsDesktop();
  // This return must stay below the hooks, because React needs the same hooks in the same order on
  // each render, also when the screen width changes.
  if (!canManage || isDesktop) return null;

  return (
    <Link
      to={paths.catalog}
      className={cx(
        buttonClasses({ variant: 'outline' }),
        'fixed bottom-[calc(var(--bottom-nav-offset,0px)+var(--bottom-nav-raise,0px)+0.75rem)] flat:bottom-3 left-1/2 z-bar w-max max-w-[calc(100vw-1rem)] -translate-x-1/2 gap-1.5 rounded-full bg-elevated px-3 text-label shadow-float inset-ring-line',
      )}
    >
      <Storefront aria-hidden="true" />
      <span>
        <span className="narrow:hidden">Pedidos e </span>Catálogo Online
      </span>
      <Badge size="sm" tone={isPublished ? 'solid' : 'warning'}>
        {isPublished ? 'Publicado' : 'Não publicado'}
      </Badge>
    </Link>
  );
}
