import { useQueryParams } from './useQueryParams.ts';

/** Returns a function that removes one or more query parameters from the URL. */
export function useClearSearchParams() {
  const [, change] = useQueryParams();
  return (...names: string[]) => change(Object.fromEntries(names.map((name) => [name, null])));
}
