import { type ComponentType, useEffect, useState } from 'react';

/**
 * A component whose code is fetched when it is first drawn, or before that by `load`. Until it is here
 * nothing is drawn; from then on it is drawn at once, without the pause that React's `lazy` makes.
 */
export function late<Props extends object>(fetchCode: () => Promise<ComponentType<Props>>) {
  let Loaded: ComponentType<Props> | undefined;
  let loading: Promise<void> | undefined;

  function load(): Promise<void> {
    loading ??= fetchCode().then(
      (component) => {
        Loaded = component;
      },
      (error) => {
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each component, beside imports.
  function Late(props: Props) {
    const [outcome, setOutcome] = useState<{ error?: unknown }>({});
    useEffect(() => {
      if (Loaded) return;
      let isGone = false;
      load().then(
        () => !isGone && setOutcome({}),
        (error) => !isGone && setOutcome({ error }),
      );
      return () => {
        isGone = true;
      };
    }, []);
    if ('error' in outcome) throw outcome.error;
    return Loaded ? <Loaded {...props} /> : null;
  }
  return Object.assign(Late, { load, isLoaded: () => Loaded !== undefined });
}
