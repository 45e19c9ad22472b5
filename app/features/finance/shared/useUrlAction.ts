import { useEffect, useEffectEvent } from 'react';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';

interface AddressTaskOptions {
  /** While false, the action waits, for example for data or a permission. Absent: true. */
  isReady?: boolean;
  /** Further query parameters that belong to the action. They are removed from the URL too. */
  with?: readonly string[];
}

/** Runs an action once if the URL asks for it, for example with `?novo=receita`, then removes the parameter. */
export function useUrlAction(
  name: string,
  start: (value: string, params: URLSearchParams) => void,
  { isReady = true, with: others = [] }: AddressTaskOptions = {},
) {
  const [params, change] = useQueryParams();
  const value = params.get(name);
  const follow = useEffectEvent((asked: string) => {
    start(asked, params);
    change(Object.fromEntries([name, ...others].map((each) => [each, null])));
  });
  useEffect(() => {
    if (value && isReady) follow(value);
  }, [value, isReady]);
}
