import { useEffect, useEffectEvent } from 'react';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';

interface AddressTaskOptions {
  /** What the task needs is there, the right to it too. */
  isReady?: boolean;
  /** Further names that say something about the task. */
  with?: readonly string[];
}

/** Does once what the address asks for, as `?novo=receita`, and takes that out of it. */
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
