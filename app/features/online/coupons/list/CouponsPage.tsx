/*
 * Shows a store's coupons under status tabs and a search field, with buttons that lead to the form
 * for a new one. The page component checks the permission and draws the title and buttons; the
 * list component handles loading, failure and filtering. Both read the coupons through
 * `useCoupons`, while the chosen tab and search text live in the list alone.
 */
import {
  BottomBar,
  BottomSpacer,
  Button,
  EmptyState,
  PillTabs,
  SearchInput,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import Ticket from '~icons/ph/ticket-fill';
import { useCoupons } from '../../api/coupons.ts';
import { NoAccessPage } from '../../shared/NoAccessPage.tsx';
import { OnlineLoadError } from '../../shared/OnlineLoadError.tsx';
import { couponBadge } from '../shared/couponTexts.ts';
import { useCouponDeletion } from '../shared/useCouponDeletion.ts';
import { CouponCard } from './CouponCard.tsx';
import { CouponTotals } from './CouponTotals.tsx';
import { countedTabs, findCoupons } from './couponFilter.ts';
import { FirstCoupon } from './FirstCoupon.tsx';
import { ThemeNotice } from './ThemeNotice.tsx';
import { TicketSkeleton } from './Ticket.tsx';

const title = 'Cupons';

/** Number of coupons up to which no search field is shown. */
const fewCoupons = 6;

/**
 * Shared by the loading placeholders and the real list, so that cards appear in the same columns
 * as their placeholders.
 */
const ticketColumns = 'grid grid-cols-1 gap-3 lg:grid-cols-2 lg:gap-4';

export function CouponsPage() {
  const canManage = usePermission('coupons.manage');
  const { data: coupons } = useCoupons(canManage);
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  // Must stay below the hooks above, since React needs the same hooks to run in every render.
  if (!canManage) return <NoAccessPage title={title} />;

  const create = () => navigate(paths.newCoupon);
  // The count is left out of the title while loading and for an empty list. The phone bar is
  // hidden only once the list is known to be empty, because `FirstCoupon` then brings its own
  // button; while loading, `undefined !== 0` keeps the bar visible.
  return (
    <PageScaffold
      title={coupons?.length ? `${title} (${coupons.length})` : title}
      width="xl"
      className="grid grid-cols-1 gap-4 max-sm:px-3"
      actions={
        isDesktop && <HeaderAction showLabel icon={<Plus />} label="Criar cupom" onClick={create} />
      }
    >
      <ThemeNotice />
      <CouponList />
      {!isDesktop && coupons?.length !== 0 && (
        <>
          <BottomSpacer />
          <BottomBar>
            <Button block size="lg" leftIcon={<Plus />} onClick={create}>
              Criar cupom
            </Button>
          </BottomBar>
        </>
      )}
    </PageScaffold>
  );
}

function CouponList() {
  const { data: coupons, error, isLoadingError, refetch } = useCoupons();
  const { askAndDelete } = useCouponDeletion();
  const [tab, setTab] = useState('all');
  const [search, setSearch] = useState('');
  const hasSearch = coupons !== undefined && coupons.length > fewCoupons;
  // Ignores the typed text once the field is hidden. If a deletion takes the list from 7 coupons
  // to 6, the old text would otherwise keep filtering with no field to clear it.
  const wanted = hasSearch ? search : '';
  // Falls back to an empty list because the hook below must run before the early returns, even
  // without data.
  const found = findCoupons(coupons ?? [], tab, wanted);
  useAnnounceResultCount(`${tab} ${wanted}`, found.length);

  // Comes before the check for missing data: a failed first load has no coupons either, and would
  // show placeholders instead of the retry button.
  if (isLoadingError) {
    return (
      <OnlineLoadError
        error={error}
        message="Não foi possível carregar os cupons."
        onRetry={() => refetch()}
      />
    );
  }
  if (!coupons) {
    return (
      <div role="status" aria-label="Carregando" className={ticketColumns}>
        {[1, 2, 3, 4].map((place) => (
          <TicketSkeleton key={place} />
        ))}
      </div>
    );
  }
  // Tests the whole list, not `found`: a tab or search without matches keeps the tabs and shows
  // the small empty state below.
  if (coupons.length === 0) return <FirstCoupon />;
  return (
    <>
      <CouponTotals coupons={coupons} />
      <div className="grid grid-cols-1 gap-3 lg:grid-cols-[minmax(0,1fr)_18rem] lg:items-center">
        <PillTabs
          aria-label="Situação"
          value={tab}
          onChange={setTab}
          items={countedTabs(coupons)}
          // On phones, the tabs scroll from edge to edge of the screen. On wider screens, some padding keeps the focus
          // ring of the first tab visible.
          className="max-lg:-mx-3 max-lg:min-w-[calc(100%+1.5rem)] max-lg:px-3 lg:-ml-1 lg:pl-1"
        />
        {hasSearch && (
          <SearchInput placeholder="Buscar cupom" value={search} onChange={setSearch} />
        )}
      </div>
      <ul className={ticketColumns}>
        {found.map((coupon) => (
          <li key={coupon.id} data-row-name={`${coupon.code}, ${couponBadge(coupon)}`}>
            <CouponCard coupon={coupon} onDelete={() => askAndDelete(coupon)} />
          </li>
        ))}
      </ul>
      {found.length === 0 && (
        <EmptyState
          compact
          icon={<Ticket />}
          title="Nenhum cupom por aqui"
          description={
            wanted ? 'Tente buscar por outro código.' : 'Nenhum cupom com esta situação.'
          }
        />
      )}
    </>
  );
}
