/*
 * Builds the finance part of the route table. Each `screen` call joins a path to a function that
 * imports its page on demand, plus a skeleton or loader element that needs no such import. The
 * screens are sorted into lists by who may open them. `financeRoutes` then passes the finance
 * pages through `guarded`, leaves the cash register screens as they are, and keeps print pages
 * apart as fullscreen routes.
 */
import { PageLoader } from '@torvi/ui';
import type { RouteObject } from 'react-router';
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { CashOutline } from './cash/CashOutline.tsx';
import { FinanceGuard } from './shared/FinanceGuard.tsx';
import { FinanceLayout } from './shared/FinanceLayout.tsx';
import { SectionSkeleton } from './shared/SectionSkeleton.tsx';

/** Pages that need permission to see the store's finances. */
const sections: RouteObject[] = [
  screen(
    'financas',
    async () => (await import('./xray/XrayPage.tsx')).XrayPage,
    <SectionSkeleton tab="raio-x" variant="dashboard" />,
  ),
  screen(
    'financas/lancamentos',
    async () => (await import('./entries/EntriesPage.tsx')).EntriesPage,
    <SectionSkeleton tab="lancamentos" />,
  ),
  screen(
    'financas/categorias',
    async () => (await import('./categories/FinanceCategoriesPage.tsx')).FinanceCategoriesPage,
    <SectionSkeleton tab="categorias" />,
  ),
  screen(
    'financas/contas',
    async () => (await import('./accounts/AccountsPage.tsx')).AccountsPage,
    <SectionSkeleton tab="contas" variant="dashboard" />,
  ),
  screen(
    'financas/contas/:id',
    async () =>
      (await import('./accounts/statement/AccountStatementPage.tsx')).AccountStatementPage,
    <RouteSkeleton width="lg" />,
  ),
  screen(
    'financas/transferencias',
    async () => (await import('./transfers/TransfersPage.tsx')).TransfersPage,
    <SectionSkeleton tab="transferencias" width="lg" />,
  ),
  screen(
    'financas/dre',
    async () => (await import('./dre/DrePage.tsx')).DrePage,
    <SectionSkeleton tab="dre" variant="dashboard" />,
  ),
  screen(
    'financas/metas',
    async () => (await import('./goals/GoalsPage.tsx')).GoalsPage,
    <SectionSkeleton tab="metas" width="lg" variant="dashboard" />,
  ),
  screen(
    'financas/recorrentes',
    async () => (await import('./recurrences/RecurrencesPage.tsx')).RecurrencesPage,
    <SectionSkeleton tab="recorrentes" width="lg" />,
  ),
  screen(
    'financas/fluxo',
    async () => (await import('./cashflow/CashflowPage.tsx')).CashflowPage,
    <SectionSkeleton tab="fluxo" variant="dashboard" />,
  ),
  screen(
    'financas/conciliacao',
    async () => (await import('./reconciliation/ReconciliationPage.tsx')).ReconciliationPage,
    <SectionSkeleton tab="conciliacao" />,
  ),
];

/**
 * Kept apart from `sections` because they belong in `fullscreenRoutes`, though they need the same
 * permission.
 */
const printPages: RouteObject[] = [
  screen(
    'financas/dre/imprimir',
    async () => (await import('./dre/DrePrintPage.tsx')).DrePrintPage,
    <PageLoader label="Preparando a impressão..." />,
  ),
];

/** Pages of the cash register. Salespeople without access to the other finance pages use them too. */
const cashScreens: RouteObject[] = [
  screen(
    'financas/caixa',
    async () => (await import('./cash/CashPage.tsx')).CashPage,
    <FinanceLayout tab="caixa" bleed>
      <CashOutline />
    </FinanceLayout>,
  ),
  screen(
    'financas/caixa/:id',
    async () => (await import('./cash/session/CashSessionPage.tsx')).CashSessionPage,
    <RouteSkeleton variant="dashboard" width="lg" />,
  ),
];

/**
 * A new page must go into the right list, since the list decides whether it is guarded. The cash
 * register screens, their print page included, have to stay outside `guarded`: `FinanceGuard`
 * redirects to the cash register, so a guarded register would redirect members without the
 * permission to itself.
 */
export const financeRoutes: RouteModule = {
  routes: [...sections.map(guarded), ...cashScreens],
  fullscreenRoutes: [
    ...printPages.map(guarded),
    screen(
      'financas/caixa/:id/imprimir',
      async () => (await import('./cash/session/CashPrintPage.tsx')).CashPrintPage,
      <PageLoader label="Preparando a impressão..." />,
    ),
  ],
};

/**
 * Copies the route and puts its element inside `FinanceGuard`, so the page isn't rendered for
 * members without the permission. It relies on the route carrying its page in `element`. It must
 * remain a function declaration: `financeRoutes` calls it further up while the module loads, where
 * a `const` would not be initialized yet.
 */
function guarded(route: RouteObject): RouteObject {
  return { ...route, element: <FinanceGuard>{route.element}</FinanceGuard> };
}
