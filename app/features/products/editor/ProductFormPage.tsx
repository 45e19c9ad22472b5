import { Button, buttonClasses, EmptyState } from '@torvi/ui';
import { Link, useParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RestrictedAccess } from '#core/page/RestrictedAccess.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Package from '~icons/ph/package';
import { useProduct } from '../api/products.ts';
import { ProductEditor } from './ProductEditor.tsx';
import { ProductFormSkeleton } from './ProductFormSkeleton.tsx';

/** A new product, or the one that the address names. */
export function ProductFormPage() {
  const { id } = useParams();
  const product = useProduct(id);
  const canManage = usePermission('products.manage');
  const back = useBackTarget(paths.products);

  if (product.data) return <ProductEditor key={id} product={product.data} />;
  if (!id && canManage) return <ProductEditor key="new" />;
  return (
    <PageScaffold
      title={id ? 'Produto' : 'Novo produto'}
      back={back}
      width="xl"
      // The place of the tabs to come.
      header={product.isLoading && <div className="h-12" />}
    >
      {!id ? (
        <RestrictedAccess permission="products.manage" />
      ) : product.isPending ? (
        <ProductFormSkeleton />
      ) : (
        <EmptyState
          icon={<Package />}
          title="Produto não encontrado"
          description="Ele pode ter sido excluído ou o endereço está incorreto."
          actions={
            <>
              {product.error && (
                <Button
                  variant="outline"
                  leftIcon={<ArrowClockwise aria-hidden="true" />}
                  onClick={() => product.refetch()}
                >
                  Tentar de novo
                </Button>
              )}
              <Link to={paths.products} className={buttonClasses()}>
                Ver produtos
              </Link>
            </>
          }
        />
      )}
    </PageScaffold>
  );
}
