import { useRef } from 'react';
import { type Location, useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

/** What opens over the catalogue's page. Each has an address, so that links lead to it and "back" closes it. */
const sheetNames = ['endereco', 'versao', 'pedidos', 'compartilhar'] as const;
type SheetName = (typeof sheetNames)[number];

/** Whether an address is that of the catalogue's own page or of a sheet over it. All others are sections. */
export const isCatalogPage = (name: string | undefined): name is SheetName | undefined =>
  !name || (sheetNames as readonly string[]).includes(name);

/** For a link or a step from the page to one of its sheets, under which the page stays as it is. */
export const sheetLinkProps = (name: SheetName) => ({
  to: paths.catalogSection(name),
  state: { fromList: true },
  preventScrollReset: true,
});

/** The sheet that the address names. */
export function useCatalogSheet() {
  const navigate = useNavigate();
  const location = useLocation();
  /** Where a sheet has been closed already. */
  const left = useRef<Location>(undefined);

  function open(name: SheetName) {
    const { to, ...options } = sheetLinkProps(name);
    navigate(to, options);
  }

  /** One step, however often a sheet asks for it: a second one would leave the page. */
  function close() {
    if (left.current === location) return;
    left.current = location;
    const state: { fromList?: boolean } | null = location.state;
    if (state?.fromList) navigate(-1);
    else navigate(paths.catalog, { replace: true, preventScrollReset: true });
  }

  /** For the sheet of that name. */
  const sheet = (name: SheetName) => ({
    open: location.pathname === paths.catalogSection(name),
    onOpenChange: (isOpen: boolean) => !isOpen && close(),
  });
  return { open, sheet };
}
