import { lateScreen } from '@torvi/ui';
import { useParams } from 'react-router';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { CatalogPage } from './CatalogPage.tsx';
import { sheetNames } from './useCatalogSheet.ts';

const CatalogSectionPage = lateScreen(
  async () => (await import('../sections/CatalogSectionPage.tsx')).CatalogSectionPage,
  <RouteSkeleton variant="form" />,
);

/** These open as sheets over the catalogue's page. All others are pages of their own. */
const sheets: readonly string[] = sheetNames;

export function CatalogRoute() {
  const { secao: name } = useParams();
  return !name || sheets.includes(name) ? <CatalogPage /> : <CatalogSectionPage name={name} />;
}
