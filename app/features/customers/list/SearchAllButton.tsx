import { Button } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useHasCustomer } from '../api/customers.ts';

/** Removes the filter of the customer list. Shown only if the search then finds somebody. */
export function SearchAllButton({ search }: { search: string }) {
  const [, change] = useQueryParams();
  if (!useHasCustomer(search).data) return null;
  return (
    <Button variant="soft" onClick={() => change({ filtro: null, ordem: null })}>
      Buscar em todos os clientes
    </Button>
  );
}
