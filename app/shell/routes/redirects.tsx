import { entryOf } from '@torvi/contracts';
import { Navigate, type RouteObject, useLocation, useParams } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';

/** Redirects for URLs of earlier versions, and for unknown URLs within an area. */
export const redirects: RouteObject[] = [
  { path: 'configuracoes/catalogo', element: <Navigate to={paths.catalog} replace /> },
  { path: 'configuracoes/entrega', element: <ToShippingSettings /> },
  { path: 'configuracoes/*', element: <Navigate to={paths.settings} replace /> },
  { path: 'financas/*', element: <Navigate to={paths.finance} replace /> },
  { path: 'inteligencia/*', element: <ToIntelligenceTab /> },
];

function ToShippingSettings() {
  const { search, hash } = useLocation();
  return <Navigate to={{ pathname: paths.shippingSettings, search, hash }} replace />;
}

const intelligenceTabs = {
  produtos: 'matriz',
  matriz: 'matriz',
  ranking: 'ranking',
  combinacoes: 'juntos',
  juntos: 'juntos',
  estoque: 'estoque',
  grade: 'grade',
};

function ToIntelligenceTab() {
  const [segment = ''] = (useParams()['*'] ?? '').split('/');
  const tab = entryOf(intelligenceTabs, segment);
  return <Navigate to={withQuery(paths.intelligence, { aba: tab })} replace />;
}
