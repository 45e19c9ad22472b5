import { stockStatusLabels } from '@torvi/contracts';
import { Button, Card, EmptyState } from '@torvi/ui';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import type { StockFilterState } from './useStockFilters.ts';

export function NothingInStock({ filters }: { filters: StockFilterState }) {
  const { status, search } = filters;
  const isNarrowed = status !== 'all' || search !== '';
  return (
    <Card className="max-lg:mx-3">
      <EmptyState
        icon={<MagnifyingGlass />}
        title="Nenhum item encontrado"
        description={
          status === 'all' ? 'Tente outro nome.' : `Nenhum item em "${stockStatusLabels[status]}".`
        }
        actions={
          isNarrowed && (
            <Button variant="outline" onClick={filters.widen}>
              Limpar filtros
            </Button>
          )
        }
      />
    </Card>
  );
}
