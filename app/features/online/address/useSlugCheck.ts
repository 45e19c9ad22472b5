import { useQuery } from '@tanstack/react-query';
import { useDebouncedValue } from '@torvi/ui';
import { checkSlug } from '../api/catalog.ts';
import { slugFault } from './slug.ts';

/** Asks the server whether a slug is free, once the user has stopped typing for 400 ms. */
export function useSlugCheck(slug: string, current: string) {
  const settled = useDebouncedValue(slug, 400);
  const isChanged = slug !== current;
  const fault = isChanged ? slugFault(slug) : undefined;
  const isWanted = isChanged && !fault;
  const { data, isFetching, isError, refetch } = useQuery({
    // This key must not begin with the key of `catalogQuery`. Otherwise, saving the catalogue would repeat this
    // request.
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
