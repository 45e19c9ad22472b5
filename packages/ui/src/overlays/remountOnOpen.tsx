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
 * A sheet that begins afresh each time it opens: whatever it remembers, it remembers for one opening. Once
 * closed it stays as it was, also when its screen has already forgotten what it was about.
 *
 * What an earlier opening still awaits can't reach a later one: the callbacks given to `mutate` end with it.
 */
export function remountOnOpen<Props extends { open: boolean }>(
  Sheet: ComponentType<Props>,
  /** What the sheet is about, for one that may go on to another thing without closing. */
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
    // The same element for as long as it is closed: it costs nothing while its screen is drawn again.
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

/** One opening of a sheet, which never opens again once it is closed. */
function Opening({ open, children }: { open: boolean; children: ReactNode }) {
  const isOpen = useRef(open);
  useEffect(() => {
    isOpen.current = open;
  }, [open]);
  return <OpeningContext value={isOpen}>{children}</OpeningContext>;
}

/** For answers that may come late: whether the fresh sheet that asked, if it was one, is still open. */
export function useStillOpen(): () => boolean {
  const isOpen = useContext(OpeningContext);
  return () => isOpen.current;
}
