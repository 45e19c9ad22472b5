/*
 * Invites the user to create or import products when the shop has none. The same permission
 * decides the text and the buttons, so users who can't manage products aren't told to do something
 * they have no button for.
 */
import { Button, buttonClasses, EmptyState, IlloOpenBox } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';

/**
 * `onImport` opens the way to the import, while creating a product is a plain link.
 */
export function NoProductsYet({ onImport }: { onImport: () => void }) {
  const canManage = usePermission('products.manage');
  return (
    <EmptyState
      illustration={<IlloOpenBox />}
      title="Cadastre seu primeiro produto"
      description={
        canManage
          ? 'Com fotos e preços, seus produtos aparecem no PDV e no catálogo online. Tem uma planilha? Importe tudo de uma vez.'
          : 'Ainda não há produtos cadastrados nesta loja.'
      }
      actions={
        canManage && (
          <>
            <Link to={paths.newProduct} className={buttonClasses()}>
              Cadastrar produto
            </Link>
            <Button variant="outline" onClick={onImport}>
              Importar planilha
            </Button>
          </>
        )
      }
    />
  );
}
