import { useQueryParams } from './useQueryParams.ts';

/**
 * Keeps one value of a screen in a query parameter. The default value is left out of the URL. Changes add no history
 * entry.
 */
export function useSearchParamState<Value extends string>(
  name: string,
  defaultValue: Value,
  allowed?: readonly Value[],
) {
  const [params, change] = useQueryParams();
  const found = params.get(name);
  const isAllowed = found && (!allowed || allowed.some((value) => value === found));
  const setValue = (value: Value) => change({ [name]: value === defaultValue ? null : value });
  return [isAllowed ? (found as Value) : defaultValue, setValue] as const;
}
