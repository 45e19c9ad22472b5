import { useQueryParams } from './useQueryParams.ts';

/**
 * One piece of screen state kept in the address. The default value leaves no trace there, and changes
 * replace the history entry.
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
