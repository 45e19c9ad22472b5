import { useSearchParams } from 'react-router';

/**
 * One piece of screen state kept in the address. The default value leaves no trace there, and changes
 * replace the history entry.
 */
export function useSearchParamState<Value extends string>(
  name: string,
  defaultValue: Value,
  allowed?: readonly Value[],
) {
  const [params, setParams] = useSearchParams();
  const found = params.get(name);
  const isAllowed = found && (!allowed || allowed.some((value) => value === found));

  function setValue(value: Value) {
    setParams(
      (current) => {
        const next = new URLSearchParams(current);
        if (value === defaultValue) next.delete(name);
        else next.set(name, value);
        return next;
      },
      { replace: true },
    );
  }

  return [isAllowed ? (found as Value) : defaultValue, setValue] as const;
}
