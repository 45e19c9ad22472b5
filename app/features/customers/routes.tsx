/*
 * Maps the customer addresses to their pages, whose code is imported when a route's loader runs.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

/**
 * Creating and editing share this loader, so both addresses open the same form component.
 */
const formPage = async () => (await import('./form/CustomerFormPage.tsx')).CustomerFormPage;

export const customersRoutes: RouteModule = {
  routes: [
    screen(
      'clientes',
      async () => (await import('./list/CustomersPage.tsx')).CustomersPage,
      <RouteSkeleton />,
    ),
    screen('clientes/novo', formPage),
    screen('clientes/:id', async () => (await import('./customer/CustomerPage.tsx')).CustomerPage),
    screen('clientes/:id/editar', formPage),
  ],
};
