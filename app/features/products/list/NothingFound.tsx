/*
 * Explains an empty result according to the active filters and offers to clear them.
 */
import { Button, Card, EmptyState } from '@torvi/ui';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import type { ItemFilters } from './useItemFilters.ts';

export function NothingFound({ filters }: { filters: ItemFilters }) {
  // A search decides the description first, even if other filters are active: with "top" and a
  // category, the text quotes "top". After that comes the text for missing data, if it is the sole
  // filter, and last the text for a category.
  const { search, categoryId, missing, clear } = filters;
  // If only the filter for missing data is active, an empty list means that all products are complete.
  const isComplete = missing && !search && !categoryId;
  return (
    <Card className="max-lg:mx-3">
      <EmptyState
        icon={<MagnifyingGlass />}
        title={isComplete ? missing.emptyTitle : 'Nenhum produto encontrado'}
        description={
          search
            ? `Nada com "${search}". Busque por nome, código, código de barras ou SKU.`
            : isComplete
              ? missing.emptyText
              : 'Não há produtos nesta categoria.'
        }
        actions={
          (search || categoryId || missing) && (
            <Button variant="outline" onClick={clear}>
              Limpar filtros
            </Button>
          )
        }
      />
    </Card>
  );
}
