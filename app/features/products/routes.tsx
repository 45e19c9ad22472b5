/*
 * Maps the product paths to their pages. Each page sits behind a dynamic import in a callback, so
 * its code is loaded only when that callback runs, and each route names an element to serve as its
 * placeholder. Creating and editing share one page and one outline.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { ProductPageOutline } from './editor/ProductOutline.tsx';

/**
 * 'produtos/novo' and 'produtos/categorias' also fit 'produtos/:id'. React Router ranks fixed
 * segments above parameters, so the order of the entries doesn't decide.
 */
export const productsRoutes: RouteModule = {
  routes: [
    screen(
      'produtos',
      async () => (await import('./list/ProductsPage.tsx')).ProductsPage,
      <RouteSkeleton />,
    ),
    ...['produtos/novo', 'produtos/:id'].map((path) =>
      screen(
        path,
        async () => (await import('./editor/ProductFormPage.tsx')).ProductFormPage,
        <ProductPageOutline />,
      ),
    ),
    screen(
      'produtos/:id/movimentacoes',
      async () => (await import('./stock/history/MovementsPage.tsx')).MovementsPage,
      <RouteSkeleton width="md" />,
    ),
    screen(
      'produtos/categorias',
      async () => (await import('./categories/CategoriesPage.tsx')).CategoriesPage,
      <RouteSkeleton width="md" />,
    ),
    screen(
      'produtos/variacoes',
      async () => (await import('./templates/VariationsPage.tsx')).VariationsPage,
      <RouteSkeleton width="md" />,
    ),
  ],
};
