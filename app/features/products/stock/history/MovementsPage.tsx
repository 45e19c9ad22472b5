import type { Product } from '@torvi/contracts';
import { PillTabs } from '@torvi/ui';
import { useState } from 'react';
import { useParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProduct } from '../../api/products.ts';
import type { ManualMovementKind } from '../../shared/movements/manualMovements.ts';
import { StockMovementSheet } from '../../shared/movements/StockMovementSheet.tsx';
import type { StockMovementTarget } from '../../shared/movements/typedMovement.ts';
import { MovementHistory } from './MovementHistory.tsx';
import { MovementMenuButton } from './MovementMenuButton.tsx';
import { ProductBalance } from './ProductBalance.tsx';

/** Where every piece of a product came from, and where it went. */
export function MovementsPage() {
  const { id = '' } = useParams();
  const [variantId, setVariantId] = useSearchParamState<string>('variacao', '');
  const { data: product } = useProduct(id);
  const back = useBackTarget(paths.productStock(id));
  const canMove = usePermission('stock.manage') && product?.manageStock;
  const [type, setType] = useState<ManualMovementKind>('entry');
  const [isMoving, setIsMoving] = useState(false);

  const menu = canMove && (
    <MovementMenuButton
      onMove={(kind) => {
        setType(kind);
        setIsMoving(true);
      }}
    />
  );

  return (
    <PageScaffold
      title="Movimentações"
      subtitle={product?.name}
      back={back}
      width="md"
      actions={menu}
      className="grid grid-cols-1 gap-4"
    >
      <ProductBalance product={product} variantId={variantId} />
      {product && product.variants.length > 0 && (
        <div className="-mx-4 sm:mx-0">
          <PillTabs
            aria-label="Variações"
            value={variantId}
            onChange={setVariantId}
            items={[
              { value: '', label: 'Todas' },
              ...product.variants.map((variant) => ({ value: variant.id, label: variant.name })),
            ]}
            className="px-4 sm:px-0"
          />
        </div>
      )}
      <MovementHistory productId={id} variantId={variantId || null} product={product} />
      <StockMovementSheet
        open={isMoving}
        onOpenChange={setIsMoving}
        target={product ? targetOf(product, variantId) : null}
        initialType={type}
      />
    </PageScaffold>
  );
}

function targetOf(product: Product, variantId: string): StockMovementTarget {
  const { id, name, unit, stock, variants } = product;
  return {
    productId: id,
    name,
    unit,
    stock,
    variants: variants.map((variant) => ({ ...variant, key: variant.id })),
    variantKey: variantId || null,
  };
}
