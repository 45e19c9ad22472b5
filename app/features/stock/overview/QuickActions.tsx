/*
 * Offers links into the stock workflows, each shown according to the user's permissions.
 * QuickActions is the row of small buttons above the figures, and FirstSteps fills the empty state
 * of a store without stock. Both read the permissions themselves, so the page can place them
 * without passing anything.
 */
import { Button, cx, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import ClipboardText from '~icons/ph/clipboard-text';
import Factory from '~icons/ph/factory';
import FileArrowUp from '~icons/ph/file-arrow-up';
import Plus from '~icons/ph/plus-bold';
import ShoppingCart from '~icons/ph/shopping-cart-simple';

/** Shows links to purchases, stock counts and suppliers, depending on the user's permissions. */
export function QuickActions() {
  const buys = usePermission('purchases.manage');
  const counts = usePermission('inventory.manage');
  // Without this, a user with neither permission would get an empty navigation landmark.
  if (!buys && !counts) return null;
  // `buys` is tested twice because the link to suppliers comes after the stock count, apart from
  // the other two purchase links.
  return (
    <nav
      aria-label="Ações do estoque"
      className="flex gap-2 max-lg:overflow-x-auto max-lg:px-4 max-lg:py-1 max-lg:scrollbar-none lg:flex-wrap"
    >
      {buys && (
        <>
          <QuickAction to={paths.newPurchase} icon={<ShoppingCart />} label="Nova compra" />
          <QuickAction to={paths.purchaseImport} icon={<FileArrowUp />} label="Importar NF-e" />
        </>
      )}
      {counts && (
        <QuickAction to={paths.stockCounts} icon={<ClipboardText />} label="Contar estoque" />
      )}
      {buys && <QuickAction to={paths.suppliers} icon={<Factory />} label="Fornecedores" />}
    </nav>
  );
}

function QuickAction({ to, icon, label }: { to: string; icon: ReactNode; label: string }) {
  // Below the desktop width the page puts this row on a dark background, which needs the other
  // button variant. There the row also scrolls sideways, so the buttons must not shrink.
  const isDesktop = useIsDesktop();
  return (
    <Button
      asChild
      size="sm"
      variant={isDesktop ? 'outline' : 'on-dark'}
      className={cx('touch-area', !isDesktop && 'shrink-0')}
    >
      <Link to={to}>
        {icon}
        {label}
      </Link>
    </Button>
  );
}

/** Shows the first steps for a store without stock: adding a product or a purchase. */
export function FirstSteps() {
  // A user with neither permission gets an empty fragment, so the empty state then shows its text
  // without buttons.
  const buys = usePermission('purchases.manage');
  const managesProducts = usePermission('products.manage');
  return (
    <>
      {managesProducts && (
        <Button asChild size="lg">
          <Link to={paths.newProduct}>
            <Plus />
            Cadastrar produto
          </Link>
        </Button>
      )}
      {buys && (
        <Button asChild size="lg" variant="outline">
          <Link to={paths.newPurchase}>
            <ShoppingCart />
            Nova compra
          </Link>
        </Button>
      )}
    </>
  );
}
