import { type ComponentType, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { toast } from '../overlays/toast.ts';

/**
 * A component whose code is fetched when it is first drawn, or before that by `load`. Until it is here the
 * placeholder is drawn; from then on it is drawn at once. With React's own `lazy` a placeholder stays for
 * 300 ms, however fast the code arrives.
 */
export function late<Props extends object>(
  fetchCode: () => Promise<ComponentType<Props>>,
  placeholder: ReactNode = null,
) {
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
    const Component = Loaded;
    const isMissing = Component === undefined;
    // Not only once the placeholder has been painted. A failure is told below.
    if (isMissing) load().catch(() => {});
    useEffect(() => {
      // Not whether it is missing by now: it may have come since this was drawn.
      if (!isMissing) return;
      let isGone = false;
      load().then(
        () => !isGone && setOutcome({}),
        (error) => !isGone && setOutcome({ error }),
      );
      return () => {
        isGone = true;
      };
    }, [isMissing]);
    if ('error' in outcome) throw outcome.error;
    return Component ? <Component {...props} /> : placeholder;
  }
  return Object.assign(Late, { load, isLoaded: () => Loaded !== undefined });
}

interface Opened {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/**
 * A sheet whose code is fetched when it is first opened. Each opening starts afresh, so what it keeps with
 * `useState` needs no setting back. When the code can't be had, it says so and counts as closed.
 */
export function lateSheet<Props extends Opened>(fetchCode: () => Promise<ComponentType<Props>>) {
  const Sheet = late(fetchCode);

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each sheet, beside imports.
  function LateSheet(props: Props) {
    const { open } = props;
    const [opening, setOpening] = useState({ count: open ? 1 : 0, isOpen: open });
    if (open !== opening.isOpen) {
      setOpening({ count: opening.count + (open ? 1 : 0), isOpen: open });
    }
    const [isLoaded, setLoaded] = useState(Sheet.isLoaded);
    const giveUp = useEffectEvent(() => {
      toast.error('Não foi possível abrir. Confira sua conexão e tente de novo.');
      props.onOpenChange(false);
    });
    useEffect(() => {
      if (open && !isLoaded) Sheet.load().then(() => setLoaded(true), giveUp);
    }, [open, isLoaded]);
    return isLoaded && opening.count > 0 && <Sheet key={opening.count} {...props} />;
  }
  return Object.assign(LateSheet, { load: Sheet.load });
}
