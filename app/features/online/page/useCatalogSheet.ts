import { useRef } from 'react';
import { type Location, useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

/**
 * Sheets that open over the catalogue page. Each has its own URL, so that links can open it and the back button closes
 * it.
 */
const sheetNames = ['endereco', 'versao', 'pedidos', 'compartilhar'] as const;
type SheetName = (typeof sheetNames)[number];

/**
 * Tells whether the last part of a catalogue URL belongs to the page itself or to one of its sheets. If not, it is the
 * name of a settings section.
 */
export const isMainPageOrSheet = (name: string | undefined): name is SheetName | undefined =>
  !name || (sheetNames as readonly string[]).includes(name);

/** Returns the props of a link from the catalogue page to one of its sheets. The page keeps its scroll position. */
export const sheetLinkProps = (name: SheetName) => ({
  to: paths.catalogSection(name),
  state: { fromList: true },
  preventScrollReset: true,
});

/** Opens and closes the sheets of the catalogue page by changing the URL. */
export function useCatalogSheet() {
  const navigate = useNavigate();
  const location = useLocation();
  /** Location at which `close` was last called. */
  const left = useRef<Location>(undefined);

  function open(name: SheetName) {
    const { to, ...options } = sheetLinkProps(name);
    navigate(to, options);
  }

  /**
   * Closes the open sheet by returning to the catalogue page. A second call for the same sheet is ignored, because it
   * could go back one page too far.
   */
  function close() {
    if (left.current === location) return;
    left.current = location;
    const state: { fromList?: boolean } | null = location.state;
    if (state?.fromList) navigate(-1);
    else navigate(paths.catalog, { replace: true, preventScrollReset: true });
  }

  const sheet = (name: SheetName) => ({
    open: location.pathname === paths.catalogSection(name),
    onOpenChange: (isOpen: boolean) => !isOpen && close(),
  });
  return { open, sheet };
}
