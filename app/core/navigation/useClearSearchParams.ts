import { useQueryParams } from './useQueryParams.ts';

/** Takes things out of the address, several at once. */
export function useClearSearchParams() {
  const [, change] = useQueryParams();
  return (...names: string[]) => change(Object.fromEntries(names.map((name) => [name, null])));
}
