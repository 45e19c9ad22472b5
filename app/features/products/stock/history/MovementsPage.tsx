/*
 * Shows the movement history of one product and lets the user record a new movement. MovementsPage
 * reads the product id and the chosen variant from the address and starts the requests; RecordPage
 * deals with loading, a missing product and failure. Movements renders once the product is found,
 * and holds the state of the movement sheet. The variant is the shared thread: it selects the
 * balance, the history and the target of a new movement.
 */
import type { Product } from '@torvi/contracts';
import { Card, ListSkeleton, PillTabs } from '@torvi/ui';
import { useState } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProduct } from '../../api/products.ts';
import { useProductMovements } from '../../api/stock.ts';
import type { ManualMovementKind } from '../../shared/movements/manualMovements.ts';
import { StockMovementSheet } from '../../shared/movements/StockMovementSheet.tsx';
import { savedTarget } from '../../shared/movements/typedMovement.ts';
import { MovementHistory } from './MovementHistory.tsx';
import { MovementMenuButton } from './MovementMenuButton.tsx';
import { BalanceSkeleton, ProductBalance } from './ProductBalance.tsx';

/**
 * Used by RecordPage and by the loaded page, so the heading is the same in both.
 */
const title = 'Movimentações';

export function MovementsPage() {
  const id = useRecordId();
  // The choice lives in the address, so it survives a reload and can be shared as a link. Empty is
  // the default and stands for all variants.
  const [variantId, setVariantId] = useSearchParamState<string>('variacao', '');
  // Both requests are sent at the same time.
  const product = useProduct(id);
  // The request takes null for all variants, so the empty string from the address is converted
  // here.
  const list = useProductMovements(id, variantId || null);
  return (
    <RecordPage
      record={product}
      title={title}
      back={id ? paths.productStock(id) : paths.products}
      width="md"
      skeleton={<MovementsSkeleton />}
      missing={{
        title: 'Produto não encontrado',
        description: 'Ele pode ter sido excluído ou o endereço está incorreto.',
        mayReturn: true,
      }}
      failed="Não foi possível abrir o produto"
    >
      {(found) => (
        <Movements
          product={found}
          list={list}
          variantId={variantId}
          onVariantChange={setVariantId}
        />
      )}
    </RecordPage>
  );
}

interface MovementsProps {
  product: Product;
  list: ReturnType<typeof useProductMovements>;
  /** Id of the chosen variant. Empty: all variants. */
  variantId: string;
  /**
   * Receives an empty string when the user picks the tab "Todas".
   */
  onVariantChange: (variantId: string) => void;
}

function Movements({ product, list, variantId, onVariantChange }: MovementsProps) {
  const back = useBackTarget(paths.productStock(product.id));
  // Both are needed: the right to move stock, and a product whose stock is managed.
  const canMove = usePermission('stock.manage') && product.manageStock;
  // Kept apart from isMoving, so that closing the sheet does not lose the kind of movement it
  // shows.
  const [type, setType] = useState<ManualMovementKind>('entry');
  const [isMoving, setIsMoving] = useState(false);

  const menu = canMove && (
    <MovementMenuButton
      onMove={(kind) => {
        // React applies both updates in one render, so the sheet opens with the chosen kind
        // already set.
        setType(kind);
        setIsMoving(true);
      }}
    />
  );

  // The tabs appear only for a product with variants, with an empty value for "Todas" in front.
  // While that tab is chosen, the rows name their variant and the sheet's target gets null as its
  // variant. With one variant chosen, naming it in every row would be repetition.
  return (
    <PageScaffold
      title={title}
      subtitle={product.name}
      back={back}
      width="md"
      actions={menu}
      className="grid grid-cols-1 gap-4"
    >
      <ProductBalance product={product} variantId={variantId} />
      {product.variants.length > 0 && (
        <div className="-mx-4 sm:mx-0">
          <PillTabs
            aria-label="Variações"
            value={variantId}
            onChange={onVariantChange}
            items={[
              { value: '', label: 'Todas' },
              ...product.variants.map(({ id, name }) => ({ value: id, label: name })),
            ]}
            className="px-4 sm:px-0"
          />
        </div>
      )}
      <MovementHistory list={list} product={product} showsVariant={variantId === ''} />
      <StockMovementSheet
        open={isMoving}
        onOpenChange={setIsMoving}
        target={savedTarget(product, variantId || null)}
        initialType={type}
      />
    </PageScaffold>
  );
}

/**
 * Follows the order of the loaded page, balance first and history below, so that little moves when
 * the data arrives.
 */
function MovementsSkeleton() {
  return (
    <div className="grid grid-cols-1 gap-4">
      <BalanceSkeleton />
      <Card>
        <ListSkeleton rows={8} label="Carregando histórico" />
      </Card>
    </div>
  );
}
