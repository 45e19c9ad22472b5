/*
 * Loads the dashboard summary and starts the other queries of the page, then hands the parts to
 * the frame, which draws skeletons for those that aren't ready. The greeting needs only the
 * session and shows at once, the figures wait for the summary, and the cards below wait for the
 * alerts as well. A new store gets its first steps above the figures, other stores get them among
 * the lower cards.
 */
import { type DashboardSummary, firstName, storeNameWithNoun } from '@torvi/contracts';
import { Button, buttonClasses, cx, Highlight, IconButton, useIsDesktop } from '@torvi/ui';
import { Link } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { isFirstRead } from '#core/query/isFirstRead.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import { useAlerts } from '#features/intelligence/api/alerts.ts';
import { useHighlights } from '#features/intelligence/api/highlights.ts';
import { useDashboardSummary } from '#features/statistics/api/reports.ts';
import Plus from '~icons/ph/plus-bold';
import ShareNetwork from '~icons/ph/share-network';
import UserPlus from '~icons/ph/user-plus';
import X from '~icons/ph/x-bold';
import { Alerts } from './Alerts.tsx';
import { useCatalogOrders } from './api/catalogOrders.ts';
import { CatalogLinkCard } from './CatalogLinkCard.tsx';
import { DayFigures } from './DayFigures.tsx';
import { greetingFor, longToday } from './greeting.ts';
import { Highlights } from './Highlights.tsx';
import { HomeFrame } from './HomeFrame.tsx';
import { LiveOrdersCard } from './LiveOrdersCard.tsx';
import { FiadoGuideCard } from './onboarding/FiadoGuideCard.tsx';
import { FirstStepsCard } from './onboarding/FirstStepsCard.tsx';
import { SalesCard } from './SalesCard.tsx';
import { TopProductsCard } from './TopProductsCard.tsx';

/** Shows the start page: today's figures, alerts, sales, open orders, and the first steps of a new store. */
export function HomePage() {
  const { data, error, refetch } = useDashboardSummary();
  // All data is requested at the same time, so that no card appears later between others.
  const alerts = useAlerts();
  // The results of these two calls aren't used here. The cards that read them are mounted only
  // later, so without these calls their requests would start after the summary had arrived.
  useHighlights(usePermission('intelligence.view'));
  // Asks for the same permissions as the check that guards the orders card, so users who can't see
  // that card aren't treated differently here.
  useCatalogOrders(usePermission(['orders.manage', 'sales.create'], 'any'));
  // Waits for the first read of the alerts because they stand above the other cards, and would
  // push these down if they came later.
  const isComplete = data && !isFirstRead(alerts);
  // The welcome state lives in the URL, so it survives a reload. Closing the welcome text sets the
  // parameter back to its empty default.
  const [welcome, setWelcome] = useSearchParamState('bem-vindo', '', ['', '1']);
  const isNew = welcome === '1';
  // Compares with false on purpose: while the summary is loading the value is undefined, and it
  // isn't known yet whether the store has sales.
  const stepsComeFirst = isNew || data?.hasSales === false;
  // An error counts only when there's no data. If a later refresh fails, the figures already
  // loaded stay on the page.
  const hasFailed = error && !data;
  // For the frame, undefined and null differ: undefined triggers its default, a skeleton, while
  // null leaves the part empty. After a failure the figures are therefore null, and the error
  // takes the place of the cards.
  return (
    <HomeFrame
      actions={<PrivacyAction />}
      greeting={<Greeting isNew={isNew} onCloseWelcome={() => setWelcome('')} />}
      figures={
        data ? (
          <>
            {stepsComeFirst && <FirstStepsCard summary={data} wide />}
            <DayFigures summary={data} />
          </>
        ) : hasFailed ? null : undefined
      }
    >
      {isComplete ? (
        <Content summary={data} stepsComeFirst={stepsComeFirst} />
      ) : hasFailed ? (
        <LoadError error={error} onRetry={refetch} />
      ) : undefined}
    </HomeFrame>
  );
}

interface GreetingProps {
  /** Whether the user has just signed up and sees the welcome text. */
  isNew: boolean;
  onCloseWelcome: () => void;
}

function Greeting({ isNew, onCloseWelcome }: GreetingProps) {
  const { user, company, catalog } = useMe();
  const canAddProducts = usePermission('products.manage');
  const canAddCustomers = usePermission('customers.manage');
  const share = useShareCatalogLink();
  const now = useNow();
  const called = firstName(user.name);
  // Below the desktop width the greeting stands on the dark background of the header, so its
  // buttons need the variant for dark surfaces. The links take the look as classes and the share
  // button takes it as props, which keeps them alike.
  const look = { variant: useIsDesktop() ? 'outline' : 'on-dark', size: 'sm' } as const;
  const action = buttonClasses(look);
  return (
    <div className="grid grid-cols-1 gap-x-4 gap-y-3 sm:flex sm:flex-wrap sm:items-end sm:justify-between">
      <div className="min-w-0">
        <p className="text-caption text-ink-3">{longToday(company.timezone, now)}</p>
        <h2 className="font-bold text-greeting text-pretty">
          {isNew ? 'Boas-vindas' : greetingFor(company.timezone, now)}
          {called && (
            <>
              , <Highlight>{called}</Highlight>
            </>
          )}
        </h2>
        {isNew && (
          <p className="flex items-center gap-2 text-ink-2 text-label">
            A {storeNameWithNoun(company.name)} está pronta para vender. Siga os passos abaixo: leva
            poucos minutos.
            <IconButton size="sm" aria-label="Fechar boas-vindas" onClick={onCloseWelcome}>
              <X />
            </IconButton>
          </p>
        )}
      </div>
      <div className="-mx-4 -my-1 flex gap-2 overflow-x-auto px-4 py-1 scrollbar-none *:shrink-0 sm:-mx-1 sm:px-1">
        {canAddProducts && (
          <Link to={paths.newProduct} className={action}>
            <Plus aria-hidden="true" /> Novo produto
          </Link>
        )}
        {canAddCustomers && (
          <Link to={paths.newCustomer} className={action}>
            <UserPlus aria-hidden="true" /> Novo cliente
          </Link>
        )}
        {catalog?.isPublished && (
          <Button {...look} leftIcon={<ShareNetwork />} onClick={share}>
            Compartilhar catálogo
          </Button>
        )}
      </div>
    </div>
  );
}

interface ContentProps {
  summary: DashboardSummary;
  /**
   * If true, the first steps already stand above the figures, and must not be shown a second time
   * here.
   */
  stepsComeFirst: boolean;
}

function Content({ summary, stepsComeFirst }: ContentProps) {
  const today = useToday();
  const seesOrders = usePermission(['orders.manage', 'sales.create'], 'any');
  // Several of these cards can render nothing, so the grids adapt: the sales card takes the full
  // width when there's no orders card, and in the lower grid a last card that would stand alone in
  // its row spans both columns.
  return (
    <>
      <Alerts summary={summary} />
      <div className="grid grid-cols-1 gap-3 sm:gap-4 lg:grid-cols-12">
        <SalesCard
          summary={summary}
          today={today}
          className={cx(seesOrders ? 'lg:col-span-7 xl:col-span-8' : 'lg:col-span-12')}
        />
        {seesOrders && <LiveOrdersCard className="lg:col-span-5 xl:col-span-4" />}
      </div>
      <Highlights />
      <div className="grid grid-cols-1 gap-3 sm:gap-4 lg:grid-cols-2 lg:*:last:odd:col-span-2">
        {!stepsComeFirst && <FirstStepsCard summary={summary} />}
        <TopProductsCard products={summary.topProductsToday} />
        <CatalogLinkCard />
        <FiadoGuideCard summary={summary} />
      </div>
    </>
  );
}
