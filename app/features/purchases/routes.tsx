import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const purchasesRoutes: RouteModule = {
  routes: [
    screen(
      'estoque/compras',
      async () => (await import('./list/PurchasesPage.tsx')).PurchasesPage,
      <RouteSkeleton />,
    ),
    screen(
      'estoque/compras/importar',
      async () => (await import('./import/NfeImportPage.tsx')).NfeImportPage,
      <RouteSkeleton variant="form" />,
    ),
    ...['estoque/compras/nova', 'estoque/compras/:id'].map((path) =>
      screen(
        path,
        async () => (await import('./editor/PurchaseEditorPage.tsx')).PurchaseEditorPage,
        <RouteSkeleton variant="dashboard" />,
      ),
    ),
  ],
};
