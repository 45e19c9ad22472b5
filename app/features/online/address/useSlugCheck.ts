import { useQuery } from '@tanstack/react-query';
import { useDebouncedValue } from '@torvi/ui';
import { checkSlug } from '../api/catalog.ts';
import { slugFault } from './slug.ts';

/** Whether the store may have an address, asked once the typing has paused. */
export function useSlugCheck(slug: string, current: string) {
  const settled = useDebouncedValue(slug, 400);
  const isChanged = slug !== current;
  const fault = isChanged ? slugFault(slug) : undefined;
  const isWanted = isChanged && !fault;
  const { data, isFetching, isError, refetch } = useQuery({
    // Apart from the catalogue's own key: its writes must not ask again.
    queryKey: ['catalog-address', slug],
    queryFn: ({ signal }) => checkSlug(slug, signal),
    enabled: isWanted && settled === slug,
    staleTime: 15_000,
    retry: false,
  });
  const isChecking = isWanted && (settled !== slug || isFetching);
  const answer = isWanted && !isChecking ? data : undefined;
  return {
    isChanged,
    fault,
    isChecking,
    isFree: answer?.available === true && answer.slug === slug,
    taken: answer?.available === false ? answer : undefined,
    hasFailed: isWanted && !isChecking && isError,
    askAgain: () => void refetch(),
  };
}
