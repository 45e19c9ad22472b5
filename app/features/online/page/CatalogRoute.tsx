/*
 * Chooses between the main page and a settings section by the `secao` parameter of the URL. A
 * sheet's name counts as the main page, which therefore stays behind the open sheet.
 */
import { lateScreen } from '@torvi/ui';
import { useParams } from 'react-router';
import { CatalogRouteOutline } from './CatalogOutline.tsx';
import { CatalogPage } from './CatalogPage.tsx';
import { isMainPageOrSheet } from './useCatalogSheet.ts';

const CatalogSectionPage = lateScreen(
  async () => (await import('../sections/CatalogSectionPage.tsx')).CatalogSectionPage,
  <CatalogRouteOutline />,
);

export function CatalogRoute() {
  const { secao: name } = useParams();
  return isMainPageOrSheet(name) ? <CatalogPage /> : <CatalogSectionPage name={name} />;
}
