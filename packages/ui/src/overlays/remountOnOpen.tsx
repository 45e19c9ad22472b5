import {
  type ComponentType,
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';

/**
 * Wraps a sheet so that it starts with new state at each opening. While it closes, it keeps its last props, even if the
 * screen has already cleared them.
 *
 * If the user closes and reopens the sheet while a request is running, the callbacks passed to React Query's `mutate`
 * don't run.
 */
export function remountOnOpen<Props extends { open: boolean }>(
  Sheet: ComponentType<Props>,
  /**
   * Returns the subject of the sheet, such as a record. If the subject changes while the sheet is open, the sheet
   * starts with new state too.
   */
  subjectOf: (props: Props) => unknown = () => null,
) {
  return function FreshSheet(props: Props) {
    const [shown, setShown] = useState({ props, opening: props.open ? 1 : 0 });
    const { opening } = shown;
    const wasOpen = shown.props.open;
    if (props.open && props !== shown.props) {
      const isSame = wasOpen && subjectOf(props) === subjectOf(shown.props);
      setShown({ props, opening: isSame ? opening : opening + 1 });
    } else if (!props.open && wasOpen) {
      setShown({ props: { ...shown.props, open: false }, opening });
    }
    // Returns the same element while the sheet is closed, so that React skips it when the screen renders.
    return useMemo(
      () =>
        opening > 0 && (
          <Opening key={opening} open={shown.props.open}>
            <Sheet {...shown.props} />
          </Opening>
        ),
      [shown, opening],
    );
  };
}

const OpeningContext = createContext<RefObject<boolean>>({ current: true });

/** Tells `useStillOpen` whether this opening of a sheet is still open. Each opening has its own instance. */
function Opening({ open, children }: { open: boolean; children: ReactNode }) {
  const isOpen = useRef(open);
  useEffect(() => {
    isOpen.current = open;
  }, [open]);
  return <OpeningContext value={isOpen}>{children}</OpeningContext>;
}

/**
 * Returns a function that tells whether the sheet is still open, for responses that may come late. Outside of a
 * `remountOnOpen` sheet, the answer is always true.
 */
export function useStillOpen(): () => boolean {
  const isOpen = useContext(OpeningContext);
  return () => isOpen.current;
}
