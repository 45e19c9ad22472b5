import { type PeriodPreset, periodLabel } from '@torvi/contracts';
import { Button, buttonClasses, EmptyState, lateSheet, PageStages } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { asRecordId } from '#core/navigation/useRecordId.ts';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useGateways } from '#features/payments/api/gateways.ts';
import Lightning from '~icons/ph/lightning';
import { type ChargeTotals, useChargeList, useChargeTotals } from '../api/charges.ts';
import { useChargeActions } from '../shared/charges/useChargeActions.tsx';
import { ChargeFigures } from './ChargeFigures.tsx';
import { ChargeList } from './ChargeList.tsx';
import { ChargeToolbar } from './ChargeToolbar.tsx';
import { ConnectPanel } from './ConnectPanel.tsx';
import {
  type ChargeFilters,
  chargeTabNames,
  chargeTabs,
  useChargeFilters,
} from './useChargeFilters.ts';

const title = 'Cobranças online';

const ChargeSheet = lateSheet(async () => (await import('./detail/ChargeSheet.tsx')).ChargeSheet);

export function ChargesPage() {
  const mayEnter = usePermission(['payments.manage', 'orders.manage'], 'any');
  if (mayEnter) return <Charges />;
  return (
    <NoAccess
      title={title}
      notice="Sem acesso às cobranças"
      advice="Peça a quem administra a loja a permissão de atender pedidos ou de pagamentos online."
    />
  );
}

function Charges() {
  const filters = useChargeFilters();
  const list = useChargeList(filters.query);
  const totals = useChargeTotals(filters.found);
  const actions = useChargeActions();
  const lacksAccount = useLacksAccount();

  // True: an introduction replaces the list. Both requests must have succeeded, since a failed one doesn't mean that
  // there are no charges. The period must be the default one, since the introduction hides the period filter.
  const isNew =
    lacksAccount &&
    !filters.isNarrowed &&
    filters.period.preset === '30d' &&
    list.isSuccess &&
    totals.data?.count === 0;

  return (
    <PageScaffold
      title={title}
      width="xl"
      bleed
      actions={!isNew && <PrivacyAction />}
      header={!isNew && <StatusTabs filters={filters} totals={totals.data} />}
    >
      {isNew ? (
        <ConnectPanel onSeeOlder={() => filters.setPeriod({ preset: 'this_year' })} />
      ) : (
        <div className="grid grid-cols-1 gap-3 pb-4 lg:gap-4 lg:px-6 lg:py-4">
          <ChargeFigures totals={totals.data} hasFailed={totals.isError} />
          <ChargeToolbar filters={filters} />
          <ChargeList
            list={list}
            onRetry={() => {
              void list.refetch();
              void totals.refetch();
            }}
            empty={<NothingHere filters={filters} lacksAccount={lacksAccount} />}
          />
          {lacksAccount && (
            <p className="px-4 text-center text-label text-ink-2">
              Nenhuma conta conectada agora.{' '}
              <TextLink to={paths.onlinePaymentSettings} className="underline">
                Conectar Mercado Pago ou Asaas
              </TextLink>
            </p>
          )}
        </div>
      )}
      <OpenCharge actions={actions} />
      {actions.element}
    </PageScaffold>
  );
}

/**
 * Tells whether the store can't receive online payments yet. False while this is unknown, also for users without
 * permission to see the payment providers.
 */
function useLacksAccount(): boolean {
  const { data } = useGateways(usePermission('payments.manage'));
  return data !== undefined && (data.gateways.length === 0 || !data.online.enabled);
}

interface StatusTabsProps {
  filters: ChargeFilters;
  totals: ChargeTotals | undefined;
}

function StatusTabs({ filters, totals }: StatusTabsProps) {
  return (
    <PageStages
      aria-label="Situação"
      value={filters.tab}
      onChange={filters.setTab}
      items={chargeTabNames.map((value) => ({
        value,
        label: chargeTabs[value],
        count: value === 'all' ? totals?.count : totals?.byStatus[value].count,
      }))}
    />
  );
}

function OpenCharge({ actions }: { actions: ReturnType<typeof useChargeActions> }) {
  const [params, change] = useQueryParams();
  const id = asRecordId(params.get('cobranca'));
  return (
    <ChargeSheet
      open={id !== undefined}
      onOpenChange={(isOpen) => isOpen || change({ cobranca: null })}
      id={id}
      actions={actions}
    />
  );
}

interface NothingHereProps {
  filters: ChargeFilters;
  lacksAccount: boolean;
}

/** Text before the name of a period, so that both fit into a sentence: "n" + "este mês", "nos " + "últimos 30 dias". */
const asPartOfSentence: Readonly<Record<PeriodPreset, string>> = {
  today: '',
  yesterday: '',
  '7d': 'nos ',
  '30d': 'nos ',
  '90d': 'nos ',
  this_month: 'n',
  last_month: 'no ',
  this_year: 'n',
  custom: 'em ',
};

function NothingHere({ filters, lacksAccount }: NothingHereProps) {
  const { timezone } = useMe().company;
  const { tab, isNarrowed, period } = filters;
  const where =
    tab === 'all'
      ? asPartOfSentence[period.preset] + periodLabel(period, timezone).toLowerCase()
      : `em "${chargeTabs[tab]}"`;
  return (
    <EmptyState
      compact
      icon={<Lightning />}
      title={isNarrowed ? 'Nenhuma cobrança com esses filtros' : `Nenhuma cobrança ${where}`}
      description={
        isNarrowed || tab !== 'all'
          ? 'Mude o período ou tire um filtro para ver mais cobranças.'
          : 'Quando uma cliente pagar pelo site com Pix, cartão ou boleto, a cobrança aparece aqui com a situação, a taxa e o valor líquido.'
      }
      actions={
        isNarrowed ? (
          <Button variant="outline" onClick={filters.clear}>
            Limpar filtros
          </Button>
        ) : (
          lacksAccount &&
          tab === 'all' && (
            <Link
              to={paths.onlinePaymentSettings}
              className={buttonClasses({ variant: 'outline' })}
            >
              Conectar provedor
            </Link>
          )
        )
      }
    />
  );
}
