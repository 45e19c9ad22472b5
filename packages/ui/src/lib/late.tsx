import { type ComponentType, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { remountOnOpen } from '../overlays/remountOnOpen.tsx';
import { toast } from '../overlays/toast.ts';

type FetchCode<Props> = () => Promise<ComponentType<Props>>;

let screensOnTheWay = 0;

/** Whether the code of a screen is being fetched: what comes later can wait for it. */
export const isScreenOnTheWay = () => screensOnTheWay > 0;

/**
 * A screen, or all there is to see on it, whose code is fetched when it is first drawn, or before that by
 * `load`. The placeholder stands in until then. When the code can't be had, the boundary around it says so.
 *
 * With React's own `lazy` a placeholder stays for 300 ms, however fast the code arrives.
 */
export function lateScreen<Props extends object>(
  fetchCode: FetchCode<Props>,
  placeholder: ReactNode = null,
) {
  const code = keepCode(() => {
    screensOnTheWay++;
    return fetchCode().finally(() => screensOnTheWay--);
  });

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each component, beside imports.
  function LateScreen(props: Props) {
    const { Component, failure } = useCode(code);
    if (failure) throw failure.error;
    return Component ? <Component {...props} /> : placeholder;
  }
  return Object.assign(LateScreen, { load: code.load });
}

/**
 * A part that comes late, and that its screen can do without: when its code can't be had, the placeholder stays,
 * until the device is online again.
 */
export function late<Props extends object>(
  fetchCode: FetchCode<Props>,
  placeholder: ReactNode = null,
) {
  const code = keepCode(fetchCode);

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each component, beside imports.
  function Late(props: Props) {
    const { Component } = useCode(code);
    return Component ? <Component {...props} /> : placeholder;
  }
  return Object.assign(Late, { load: code.load, isLoaded: () => code.get() !== undefined });
}

interface Opened {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/**
 * A sheet that begins afresh each time it opens, as `freshSheet` has it. Nothing is drawn or fetched until it is
 * first opened, unless `load` is called before. When the code can't be had, it says so and counts as closed.
 */
export function lateSheet<Props extends object>(fetchCode: FetchCode<Props>) {
  const Sheet = lateSheets(fetchCode);
  return Object.assign(remountOnOpen(Sheet), { load: Sheet.load });
}

/**
 * `lateSheet` for several that share their code, and for what else must hear while it closes what its
 * screen says. `open` tells whether one of them is.
 */
export function lateSheets<Props extends object>(fetchCode: FetchCode<Props>) {
  const code = keepCode(fetchCode);

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each sheet, beside imports.
  function LateSheet(props: Props & Opened) {
    const { open } = props;
    const [opening, setOpening] = useState({ count: open ? 1 : 0, isOpen: open });
    if (open !== opening.isOpen) {
      setOpening({ count: opening.count + (open ? 1 : 0), isOpen: open });
    }
    const [, setLoaded] = useState(false);
    const Sheet = code.get();
    const isMissing = open && !Sheet;
    const giveUp = useEffectEvent(() => {
      tellMissingCode();
      props.onOpenChange(false);
    });
    useEffect(() => {
      if (!isMissing) return;
      let isGone = false;
      code.load().then(
        () => !isGone && setLoaded(true),
        () => !isGone && giveUp(),
      );
      return () => {
        isGone = true;
      };
    }, [isMissing]);
    return Sheet && opening.count > 0 && <Sheet key={opening.count} {...props} />;
  }
  return Object.assign(LateSheet, { load: code.load });
}

/** Answers a press whose code can't be had. */
export function tellMissingCode() {
  toast.error('Não foi possível abrir. Confira sua conexão e tente de novo.', { id: 'late-code' });
}

interface Code<Props> {
  get: () => ComponentType<Props> | undefined;
  /** Fetches it once; after a failure, anew. */
  load: () => Promise<void>;
}

function keepCode<Props>(fetchCode: FetchCode<Props>): Code<Props> {
  let loaded: ComponentType<Props> | undefined;
  let loading: Promise<void> | undefined;
  return {
    get: () => loaded,
    load() {
      loading ??= fetchCode().then(
        (component) => {
          loaded = component;
        },
        (error) => {
          loading = undefined;
          throw error;
        },
      );
      return loading;
    },
  };
}

function useCode<Props>(code: Code<Props>) {
  const [failure, setFailure] = useState<{ error: unknown } | null>();
  const Component = code.get();
  const isMissing = Component === undefined;
  // Not only once the placeholder has been painted. A failure is noticed below.
  if (isMissing && !failure) code.load().catch(() => {});
  useEffect(() => {
    // Not whether it is missing by now: it may have come since this was drawn.
    if (!isMissing) return;
    let isGone = false;
    const load = () =>
      code.load().then(
        () => !isGone && setFailure(null),
        (error) => !isGone && setFailure({ error }),
      );
    void load();
    addEventListener('online', load);
    return () => {
      isGone = true;
      removeEventListener('online', load);
    };
  }, [code, isMissing]);
  return { Component, failure };
}
