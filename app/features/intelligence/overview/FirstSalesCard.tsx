/*
 * Fills the overview's place for findings when the product matrix is empty, with a reason and the
 * next steps that the user is permitted to take.
 */
import type { ProductMatrix } from '@torvi/contracts';
import { buttonClasses, Card, EmptyState, IlloChart } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';

/**
 * Explains why there is nothing to analyse: the shop has no sales, or only sales of items that aren't registered
 * products.
 */
export function FirstSalesCard({ days, salesCount }: Pick<ProductMatrix, 'days' | 'salesCount'>) {
  // Each permission controls one button. With neither, the actions prop is false instead of an
  // empty fragment, so EmptyState gets no buttons to show.
  const canSell = usePermission('sales.create');
  const canAddProducts = usePermission('products.manage');
  // Relies on the caller to render this card just when no product is in the matrix. With days 30
  // and salesCount 0 the text says there were no sales in 30 days; with salesCount 4 it says that
  // those sales were of unregistered items.
  const missing =
    salesCount === 0
      ? `Nenhuma venda nos últimos ${days} dias.`
      : `Nos últimos ${days} dias você só vendeu itens avulsos, que não entram nas análises.`;
  return (
    <Card>
      <EmptyState
        compact
        illustration={<IlloChart />}
        title="A inteligência começa com as vendas"
        description={`${missing} Com os produtos cadastrados (com custo) e as primeiras vendas, aparecem aqui o que repor, o que está parado e o que vende junto.`}
        actions={
          (canSell || canAddProducts) && (
            <>
              {canSell && (
                <Link to={paths.sell} className={buttonClasses()}>
                  Registrar venda
                </Link>
              )}
              {canAddProducts && (
                <Link to={paths.newProduct} className={buttonClasses({ variant: 'outline' })}>
                  Cadastrar produto
                </Link>
              )}
            </>
          )
        }
      />
    </Card>
  );
}
