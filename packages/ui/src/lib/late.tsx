import { type ComponentType, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { remountOnOpen } from '../overlays/remountOnOpen.tsx';
import { toast } from '../overlays/toast.ts';

type FetchCode<Props> = () => Promise<ComponentType<Props>>;

let screensOnTheWay = 0;

/** Tells whether the code of a screen is being loaded. Less urgent requests can wait until it is there. */
export const isScreenOnTheWay = () => screensOnTheWay > 0;

/**
 * Returns a component whose code is loaded at its first render, or earlier with `load`. For screens, and for content
 * that fills a screen. While the code loads, the placeholder is shown. If loading fails, the error goes to the nearest
 * error boundary.
 *
 * Replaces React's `lazy`, which shows a placeholder for at least 300 ms.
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
 * Returns a component for an optional part of a screen, whose code is loaded at the first render. If loading fails, the
 * placeholder stays, and loading is tried again when the device is back online.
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
 * Returns a sheet whose code is loaded when it is first opened, or earlier with `load`. Like `remountOnOpen`, the sheet
 * starts with new state at each opening. If loading fails, the user sees a toast and the sheet counts as closed.
 */
export function lateSheet<Props extends object>(fetchCode: FetchCode<Props>) {
  const Sheet = lateSheets(fetchCode);
  return Object.assign(remountOnOpen(Sheet), { load: Sheet.load });
}

/**
 * Returns a component as `lateSheet` does, but for several sheets that share their code, or for a sheet that needs
 * current props while it closes. `open` must be true while one of the sheets is open.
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

/** Shows an error toast when the code for what the user has pressed can't be loaded. */
export function tellMissingCode() {
  toast.error('Não foi possível abrir. Confira sua conexão e tente de novo.', { id: 'late-code' });
}

interface Code<Props> {
  get: () => ComponentType<Props> | undefined;
  /** Loads the code once. After a failure, the next call tries again. */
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
  // Starts loading during the render, not only after the placeholder has been painted. The effect below handles
  // failures.
  if (isMissing && !failure) code.load().catch(() => {});
  useEffect(() => {
    // `isMissing` is the value from the last render. If the code has arrived since then, `load` still makes the
    // component render again.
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
