import { Button } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useMatchCount } from '../api/customers.ts';

interface SearchAllButtonProps {
  search: string;
  /** Number of customers that the search finds with the filter. */
  found?: number | undefined;
}

/** Removes the filter of the customer list. Shown only if the search then finds more customers. */
export function SearchAllButton({ search, found = 0 }: SearchAllButtonProps) {
  const [, change] = useQueryParams();
  const { data: count = 0 } = useMatchCount(search);
  if (count <= found) return null;
  return (
    <Button variant="soft" onClick={() => change({ filtro: null, ordem: null })}>
      Buscar em todos os clientes
    </Button>
  );
}
