import { useQueryParams } from './useQueryParams.ts';

export function useClearSearchParams() {
  const [, change] = useQueryParams();
  return (...names: string[]) => change(Object.fromEntries(names.map((name) => [name, null])));
}
