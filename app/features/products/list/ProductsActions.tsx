/*
 * Renders the actions in the header of the product list. Sharing the catalogue needs no permission
 * here, while the menu and the link to a new product are left out without `products.manage`.
 * Importing starts in the menu, but the state behind it stays with the caller, which only passes
 * `onImport` through.
 */
import { buttonClasses, useIsDesktop } from '@torvi/ui';
import { Link } from 'react-router';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import ShareNetwork from '~icons/ph/share-network';
import { ProductsMoreMenu } from './ProductsMoreMenu.tsx';

interface ProductsActionsProps {
  /**
   * Whether the store has no products yet. The button "Novo produto" is then less prominent, because the middle of the
   * page has a similar button.
   */
  isShopEmpty: boolean;
  /**
   * Called when the import is chosen in the menu, so never for users without `products.manage`.
   */
  onImport: () => void;
}

export function ProductsActions({ isShopEmpty, onImport }: ProductsActionsProps) {
  // The link to a new product needs both this and the permission; the menu needs only the
  // permission.
  const isDesktop = useIsDesktop();
  const canManage = usePermission('products.manage');
  const shareCatalog = useShareCatalogLink();
  return (
    <>
      <HeaderAction
        showLabel
        quiet
        label="Compartilhar catálogo"
        icon={<ShareNetwork />}
        onClick={shareCatalog}
      />
      {canManage && <ProductsMoreMenu onImport={onImport} />}
      {canManage && isDesktop && (
        <Link
          to={paths.newProduct}
          className={buttonClasses({ size: 'sm', variant: isShopEmpty ? 'outline' : 'primary' })}
        >
          <Plus aria-hidden="true" />
          Novo produto
        </Link>
      )}
    </>
  );
}
