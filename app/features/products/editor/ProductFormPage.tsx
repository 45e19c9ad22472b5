/*
 * Decides by the route whether a product is created or edited: without an `id` the editor starts
 * empty, otherwise the product is loaded first. The permission to manage products is required here
 * only for a new one, since the editor shows a saved product read-only to other users.
 */
import { useParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProduct } from '../api/products.ts';
import { ProductEditor } from './ProductEditor.tsx';
import { ProductOutline } from './ProductOutline.tsx';
import { ProductTabs } from './ProductTabs.tsx';

export function ProductFormPage() {
  const { id } = useParams();
  return id === undefined ? <NewProduct /> : <SavedProduct />;
}

function NewProduct() {
  const canManage = usePermission('products.manage');
  const back = useBackTarget(paths.products);
  if (canManage) return <ProductEditor />;
  return (
    <NoAccess
      title="Novo produto"
      back={back}
      advice="Peça ao responsável pela loja a permissão “Cadastrar e editar produtos”."
    />
  );
}

/**
 * `RecordPage` gets the query result and calls its child with the loaded product. The `key`
 * remounts the editor when the id changes. Without it, the draft and open sheets of the previous
 * product would carry over.
 */
function SavedProduct() {
  const id = useRecordId();
  return (
    <RecordPage
      record={useProduct(id)}
      title="Produto"
      back={paths.products}
      skeleton={<ProductOutline />}
      headerSkeleton={<ProductTabs />}
      missing={{
        title: 'Produto não encontrado',
        description: 'Ele pode ter sido excluído ou o endereço está incorreto.',
        mayReturn: true,
      }}
      failed="Não foi possível abrir o produto"
      wayOut="Ver produtos"
    >
      {(product) => <ProductEditor key={id} product={product} />}
    </RecordPage>
  );
}
